#pragma once

#include <cstddef>
#include <functional>
#include <initializer_list>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Engine {

// A dictionary that keeps the order in which its keys were first added. Entries never move: a pointer to a value holds
// until that entry is removed, and adding while walking through is fine.
template <class K, class V>
class Dict {
  using Look = std::conditional_t<std::is_same_v<K, std::string>, std::string_view, const K&>;
  struct Node;

 public:
  using Key = K;
  using Value = V;
  struct Entry {
    const K key;
    V value;
  };

  template <bool isConst>
  class Walk {
   public:
    using Item = std::conditional_t<isConst, const Entry, Entry>;
    explicit Walk(Node* at = nullptr) : at(at) {}
    Item& operator*() const { return at->entry; }
    Item* operator->() const { return &at->entry; }
    Walk& operator++() { return at = at->after, *this; }
    bool operator==(const Walk&) const = default;

   private:
    Node* at;
  };

  Dict() = default;
  Dict(std::initializer_list<std::pair<K, V>> entries) {
    for (auto& [key, value] : entries) Add(key, value);
  }
  Dict(const Dict& other) {
    for (auto& [key, value] : other) Add(key, value);
  }
  Dict(Dict&& other) noexcept { Swap(other); }
  Dict& operator=(Dict other) noexcept { return Swap(other), *this; }
  ~Dict() { Clear(); }

  // Walks without knowing the type of the dictionary: the entry after another one, or none.
  const Entry* First() const { return first ? &first->entry : nullptr; }
  static const Entry* After(const Entry* entry) {
    const Node* after = reinterpret_cast<const Node*>(entry)->after;  // an entry is the first thing in its node
    return after ? &after->entry : nullptr;
  }

  std::size_t Size() const { return size; }
  bool Empty() const { return size == 0; }
  Walk<false> begin() { return Walk<false>(first); }
  Walk<false> end() { return Walk<false>(); }
  Walk<true> begin() const { return Walk<true>(first); }
  Walk<true> end() const { return Walk<true>(); }

  V* Find(Look key) {
    Node* node = Seek(key);
    return node ? &node->entry.value : nullptr;
  }
  const V* Find(Look key) const { return const_cast<Dict*>(this)->Find(key); }
  bool Contains(Look key) const { return Seek(key) != nullptr; }

  // A missing key is an error.
  V& At(Look key) {
    if (V* value = Find(key)) return *value;
    throw std::out_of_range("The dictionary has no such key");
  }
  const V& At(Look key) const { return const_cast<Dict*>(this)->At(key); }

  // Adds a value of its default when the key is new.
  V& operator[](Look key) {
    Node* node = Seek(key);
    return (node ? node : Append(new Node{{K(key), V()}}))->entry.value;
  }

  // Leaves what is there: false when the key isn't new.
  bool Add(Look key, V value) {
    if (Seek(key)) return false;
    Append(new Node{{K(key), std::move(value)}});
    return true;
  }

  bool Remove(Look key) {
    Node* node = Seek(key);
    if (node) Drop(node);
    return node;
  }

  // Removes each entry for which `test(key, value)` holds.
  template <class Test>
  void RemoveIf(Test test) {
    for (Node *node = first, *after; node; node = after) {
      after = node->after;
      if (test(node->entry.key, node->entry.value)) Drop(node);
    }
  }

  void Clear() {
    while (first) delete std::exchange(first, first->after);
    last = nullptr;
    size = 0;
    buckets.clear();
  }

  void Swap(Dict& other) noexcept {
    std::swap(first, other.first);
    std::swap(last, other.last);
    std::swap(size, other.size);
    buckets.swap(other.buckets);
  }

  // The same entries in the same order.
  friend bool operator==(const Dict& a, const Dict& b) {
    if (a.size != b.size) return false;
    for (Node *x = a.first, *y = b.first; x; x = x->after, y = y->after)
      if (!(x->entry.key == y->entry.key && x->entry.value == y->entry.value)) return false;
    return true;
  }

 private:
  struct Node {
    Entry entry;
    Node *before = nullptr, *after = nullptr;
    Node* chain = nullptr;  // the next one in its bucket
  };

  // Few entries are found faster one by one; buckets come with the ninth.
  static constexpr std::size_t few = 8;

  Node*& Bucket(Look key) {
    std::size_t hash = std::hash<std::decay_t<Look>>()(key) * 0x9e3779b97f4a7c15u;
    return buckets[(hash >> 32) & (buckets.size() - 1)];
  }

  Node* Seek(Look key) const {
    if (buckets.empty()) {
      for (Node* node = first; node; node = node->after)
        if (node->entry.key == key) return node;
      return nullptr;
    }
    Node* node = const_cast<Dict*>(this)->Bucket(key);
    while (node && !(node->entry.key == key)) node = node->chain;
    return node;
  }

  void Hang(Node* node) { node->chain = std::exchange(Bucket(node->entry.key), node); }

  Node* Append(Node* node) {
    node->before = last;
    (last ? last->after : first) = node;
    last = node;
    size++;
    if (size > few && size > buckets.size()) {
      buckets.assign(buckets.empty() ? 4 * few : 2 * buckets.size(), nullptr);
      for (Node* each = first; each; each = each->after) Hang(each);
    } else if (!buckets.empty()) {
      Hang(node);
    }
    return node;
  }

  void Drop(Node* node) {
    if (!buckets.empty()) {
      Node** link = &Bucket(node->entry.key);
      while (*link != node) link = &(*link)->chain;
      *link = node->chain;
    }
    (node->before ? node->before->after : first) = node->after;
    (node->after ? node->after->before : last) = node->before;
    size--;
    delete node;
  }

  Node *first = nullptr, *last = nullptr;
  std::size_t size = 0;
  std::vector<Node*> buckets;  // a power of two of them
};

}  // namespace Engine
