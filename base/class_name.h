#pragma once
#include <string>
#include <typeinfo>

// "GameUI.UIRoot", for logs: ClassName(typeid(*panel)).
std::string ClassName(const std::type_info& type);
// "UIRoot": what files and lists call a class that is registered.
std::string ShortClassName(const std::type_info& type);
// A linker's symbol as it was written: "GameUI::UIRoot::Init()".
std::string ReadableSymbol(const char* symbol);
