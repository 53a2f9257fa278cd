#pragma once
#include <string>
#include <typeinfo>

// "GameUI.UIRoot", for logs: ClassName(typeid(*panel)).
std::string ClassName(const std::type_info& type);
