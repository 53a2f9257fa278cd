#pragma once
#include <string>
#include <typeinfo>

// "GameUI.UIRoot", for logs: ClassName(typeid(*panel)).
std::string ClassName(const std::type_info& type);
// "UIRoot": the name of a registered class in files and lists.
std::string ShortClassName(const std::type_info& type);
// Demangles a linker symbol: "GameUI::UIRoot::Init()".
std::string ReadableSymbol(const char* symbol);
