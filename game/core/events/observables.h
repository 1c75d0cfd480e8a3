#pragma once

#include <algorithm>
#include <span>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/base/name.h"
#include "engine/base/signal.h"

namespace Corvel::Observables {

// Tells which of its properties changed.
class ObservableObject : public Engine::Tracked {
 public:
  Engine::Signal<ObservableObject&, Engine::Name> PropertyChanged;

 protected:
  void RaisePropertyChanged(Engine::Name propertyName) { PropertyChanged.Emit(*this, propertyName); }
  // False when the field already had that value.
  template <class T>
  bool Set(T& field, T newValue, Engine::Name propertyName) {
    if (field == newValue) return false;
    field = std::move(newValue);
    RaisePropertyChanged(propertyName);
    return true;
  }
};

// A value that tells when it changes.
template <class T>
class ObservableProperty {
 public:
  ObservableProperty() = default;
  ObservableProperty(T value) : value(std::move(value)) {}

  const T& Value() const { return value; }
  operator const T&() const { return value; }
  void SetValue(T newValue) {
    if (value == newValue) return;
    value = std::move(newValue);
    ValueChanged.Emit(*this);
  }
  ObservableProperty& operator=(T newValue) {
    SetValue(std::move(newValue));
    return *this;
  }

  Engine::Signal<ObservableProperty&> ValueChanged;

 private:
  T value{};
};

enum class CollectionAction { Add, Remove, Replace, Move, Reset };

// A list that tells what happens to it.
template <class T>
class ObservableList {
 public:
  struct Change {
    CollectionAction action;
    std::span<const T> newItems, oldItems;  // as long as the listeners run
    int index = -1, oldIndex = -1;
  };
  Engine::Signal<ObservableList&, const Change&> CollectionChanged;
  Engine::Signal<ObservableList&, Engine::Name> PropertyChanged;  // "Count" and "Item[]"

  int Count() const { return int(items.size()); }
  const T& operator[](int index) const { return items.at(std::size_t(index)); }
  auto begin() const { return items.begin(); }
  auto end() const { return items.end(); }
  int IndexOf(const T& item) const {
    auto found = std::find(items.begin(), items.end(), item);
    return found == items.end() ? -1 : int(found - items.begin());
  }
  bool Contains(const T& item) const { return IndexOf(item) >= 0; }

  void Add(const T& item) { Insert(Count(), item); }
  void AddRange(std::span<const T> range) { InsertRange(Count(), range); }
  void Insert(int index, const T& item) {
    const T added = item;  // it may stand in this very list
    InsertRange(index, {&added, 1});
  }
  void InsertRange(int index, std::span<const T> range) {
    CheckChange(index, Count());
    items.insert(items.begin() + index, range.begin(), range.end());
    Tell(true, {CollectionAction::Add, range, {}, index});
  }
  void Set(int index, const T& item) {
    CheckChange(index, Count() - 1);
    const T added = item, old = std::exchange(items[std::size_t(index)], added);
    Tell(false, {CollectionAction::Replace, {&added, 1}, {&old, 1}, index});
  }
  void Move(int oldIndex, int newIndex) {
    CheckChange(oldIndex, Count() - 1);
    CheckChange(newIndex, Count() - 1);
    const T moved = items[std::size_t(oldIndex)];
    items.erase(items.begin() + oldIndex);
    items.insert(items.begin() + newIndex, moved);
    Tell(false, {CollectionAction::Move, {&moved, 1}, {&moved, 1}, newIndex, oldIndex});
  }
  bool Remove(const T& item) {
    int index = IndexOf(item);
    if (index >= 0) RemoveAt(index);
    return index >= 0;
  }
  void RemoveAt(int index) {
    CheckChange(index, Count() - 1);
    const T removed = items[std::size_t(index)];
    items.erase(items.begin() + index);
    Tell(true, {CollectionAction::Remove, {}, {&removed, 1}, index});
  }
  void RemoveRange(int index, int count) {
    CheckChange(index, Count() - count);
    const std::vector<T> removed(items.begin() + index, items.begin() + index + count);
    items.erase(items.begin() + index, items.begin() + index + count);
    Tell(true, {CollectionAction::Remove, {}, removed, index});
  }
  void Clear() {
    CheckChange(0, 0);
    items.clear();
    Tell(true, {CollectionAction::Reset});
  }

 private:
  // A listener may change the list that it is told about only when nobody else still waits to hear of the last change.
  void CheckChange(int index, int last) {
    if (telling && CollectionChanged.Count() > 1)
      throw std::logic_error("a list must not change while several listeners hear of its last change");
    if (index < 0 || index > last) throw std::out_of_range("no item " + std::to_string(index));
  }
  void Tell(bool hasNewCount, const Change& change) {
    static const Engine::Name count = "Count", item = "Item[]";
    if (hasNewCount) PropertyChanged.Emit(*this, count);
    PropertyChanged.Emit(*this, item);
    telling++;
    CollectionChanged.Emit(*this, change);
    telling--;
  }

  std::vector<T> items;
  int telling = 0;
};

}  // namespace Corvel::Observables

namespace Drevan {
using Corvel::Observables::ObservableList;
using Corvel::Observables::ObservableObject;
using Corvel::Observables::ObservableProperty;
}  // namespace Drevan
