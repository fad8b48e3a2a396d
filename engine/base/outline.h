#pragma once

#include "engine/base/containers.h"

#include <string_view>

namespace YAML {
class Node;
}

namespace engine {

// What a text file of keys says at one place: a text, a list, keys with their values, or nothing.
// It is a view into the packed file, which must outlive it; nothing is read before it is asked for.
class Outline {
public:
    static Bytes pack(const YAML::Node& yaml);
    static Outline open(const Bytes& packed);  // a Fault for what is damaged

    Outline() = default;  // as behind a key that isn't there

    explicit operator bool() const { return record_; }
    bool isEmpty() const { return !record_ || record_->kind == Kind::Nothing; }
    bool isText() const { return record_ && record_->kind <= Kind::Quoted; }
    bool isQuoted() const { return record_ && record_->kind == Kind::Quoted; }
    bool isList() const { return record_ && record_->kind == Kind::List; }
    bool isKeys() const { return record_ && record_->kind == Kind::Keys; }

    int line() const { return record_ ? int(record_->line) : 0; }
    Text written() const;  // in one line, to be shown

    // A text is also a whole number, a number, or true or false, if it looks so.
    std::string_view text() const;  // empty for what is no text
    template<class T>
    std::optional<T> read() const;
    template<class T>
    T as() const;  // a Fault for what is no T
    template<class T>
    T as(T otherwise) const
    {
        return read<T>().value_or(std::move(otherwise));
    }

    std::vector<Text> texts() const;  // those of a list, or the one

    size_t size() const { return isList() || isKeys() ? record_->size : 0; }
    Outline operator[](size_t item) const { return Outline(item < size() ? part(item) : nullptr); }
    Outline operator[](std::string_view key) const;

    // To walk a list, and `for (const auto& [key, value] : keys.entries())`.
    std::vector<Outline> items() const;
    std::vector<std::pair<Outline, Outline>> entries() const;

private:
    enum class Kind : uint32_t { Text, Quoted, Nothing, List, Keys };
    // The parts of a list or of keys stand side by side; a key comes before its value.
    struct Record {
        Kind kind : 3;
        uint32_t line : 29;
        uint32_t size;   // of the text, or how many items or keys
        uint32_t start;  // of the text or the first part, in bytes from this record on
    };

    explicit Outline(const Record* record) : record_(record) {}
    const char* content() const { return reinterpret_cast<const char*>(record_) + record_->start; }
    const Record* part(size_t i) const { return reinterpret_cast<const Record*>(content()) + i; }

    const Record* record_ = nullptr;
};

// A file of keys that is packed, or still a text in YAML. A Fault tells a mistake's line.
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
