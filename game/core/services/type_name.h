#pragma once

#include <string>
#include <string_view>

namespace Corvel::ContextSystem {

// The type's name with its namespaces.
template <class T>
constexpr std::string_view FullName() {
  std::string_view text = __PRETTY_FUNCTION__;  // "... FullName() [with T = Drevan::Foo; ...]"
  text.remove_prefix(text.find("T = ") + 4);
  return text.substr(0, text.find_first_of(";]"));
}

// Its last part. Registries use it as key, so two types of one name in different namespaces share an entry.
template <class T>
constexpr std::string_view ShortName() {
  std::string_view text = FullName<T>();
  std::size_t colon = text.substr(0, text.find('<')).rfind("::");
  return colon == text.npos ? text : text.substr(colon + 2);
}

}  // namespace Corvel::ContextSystem
