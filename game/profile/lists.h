#pragma once

#include <algorithm>
#include <vector>

// Lists of ids that the player's state keeps.
namespace Drevan {

template <class T>
bool Contains(const std::vector<T>& list, const std::type_identity_t<T>& value) {
  return std::find(list.begin(), list.end(), value) != list.end();
}

template <class T>
void AddOnce(std::vector<T>& list, const std::type_identity_t<T>& value) {
  if (!Contains(list, value)) list.push_back(value);
}

}  // namespace Drevan
