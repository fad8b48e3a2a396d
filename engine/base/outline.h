#pragma once

#include "engine/base/containers.h"

#include <string_view>

namespace YAML {
class Node;
}

namespace engine {

// One place in a packed YAML file: a text, a list, keys with their values, or nothing. It is a view
// into the file's bytes, which must outlive it. Nothing is read before somebody asks for it.
class Outline {
public:
    static Bytes pack(const YAML::Node& yaml);
    static Outline open(const Bytes& packed);  // throws a Fault for a damaged file

    Outline() = default;  // nothing, as for a missing key

    explicit operator bool() const { return record_; }
    bool isEmpty() const { return !record_ || record_->kind == Kind::Nothing; }
    bool isText() const { return record_ && record_->kind <= Kind::Quoted; }
    bool isQuoted() const { return record_ && record_->kind == Kind::Quoted; }
    bool isList() const { return record_ && record_->kind == Kind::List; }
    bool isKeys() const { return record_ && record_->kind == Kind::Keys; }

    int line() const { return record_ ? int(record_->line) : 0; }
    Text written() const;  // all that stands here in one line, for messages

    // A text can also be read as a whole number, a number, or true or false, if it is written like
    // one.
    std::string_view text() const;  // empty if this is no text
    template<class T>
    std::optional<T> read() const;
    template<class T>
    T as() const;  // throws a Fault if this is no T
    template<class T>
    T as(T otherwise) const
    {
        return read<T>().value_or(std::move(otherwise));
    }

    std::vector<Text> texts() const;  // the texts of a list, or a single text

    size_t size() const { return isList() || isKeys() ? record_->size : 0; }
    Outline operator[](size_t item) const { return Outline(item < size() ? part(item) : nullptr); }
    Outline operator[](std::string_view key) const;

    // For loops over a list, and over keys: `for (const auto& [key, value] : keys.entries())`.
    std::vector<Outline> items() const;
    std::vector<std::pair<Outline, Outline>> entries() const;

private:
    enum class Kind : uint32_t { Text, Quoted, Nothing, List, Keys };
    // The records of a list's items stand side by side, and so do those of keys and values, each
    // key before its value.
    struct Record {
        Kind kind : 3;
        uint32_t line : 29;
        uint32_t size;   // bytes of a text, or the number of items or keys
        uint32_t start;  // where the text or the first part begins, in bytes from this record on
    };

    explicit Outline(const Record* record) : record_(record) {}
    const char* content() const { return reinterpret_cast<const char*>(record_) + record_->start; }
    const Record* part(size_t i) const { return reinterpret_cast<const Record*>(content()) + i; }

    const Record* record_ = nullptr;
};

// A YAML file, packed or as a text. The constructor throws a Fault that names the line of a
// mistake.
class OutlineFile {
public:
    explicit OutlineFile(const Bytes& content);
    explicit OutlineFile(Bytes&&) = delete;
    OutlineFile(const OutlineFile&) = delete;

    const Outline& top() const { return top_; }

private:
    Bytes ownPacked_;
    Outline top_;
};

}
