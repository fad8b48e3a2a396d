#include "engine/base/files.h"
#include "engine/base/outline.h"

#include <yaml-cpp/yaml.h>

#include <cstring>
#include <deque>
#include <map>

namespace engine {

namespace {

struct Head {
    std::array<char, 4> signature{'\1', 'K', 'e', 'y'};  // no YAML text begins like this
    uint32_t count = 0;  // number of records; the texts follow behind them
};

bool isPacked(const Bytes& content)
{
    return asText(content).starts_with(std::string_view(Head().signature.data(), 4));
}

Bytes packText(const Bytes& yaml)
try {
    return Outline::pack(YAML::Load(Text(asText(yaml))));
} catch (const YAML::Exception& problem) {
    throw Fault("line " + std::to_string(problem.mark.line + 1) + ": " + problem.msg);
}

}

// The packed file has a record for each node of the YAML, level by level, and behind them the
// texts. A text that occurs several times is stored once.
Bytes Outline::pack(const YAML::Node& yaml)
{
    // There is a limit because aliases let a short file repeat its parts again and again.
    constexpr size_t mostNodes = 200'000;
    std::deque<YAML::Node> nodes{yaml};
    std::vector<Record> records;
    std::map<Text, size_t> places;
    Text texts;
    for (size_t i = 0; i < nodes.size(); ++i) {
        const YAML::Node node = nodes[i];
        const size_t firstPart = nodes.size();
        Record record{Kind::Nothing, uint32_t(node.Mark().line + 1), 0, 0};
        // A value that the program has added has no line, and takes that of its key.
        if (node.Mark().is_null() && i > 0)
            record.line = records.back().line;
        if (node.IsScalar()) {
            record.kind = node.Tag() == "!" ? Kind::Quoted : Kind::Text;
            record.size = uint32_t(node.Scalar().size());
            const auto [place, isNew] = places.emplace(node.Scalar(), texts.size());
            if (isNew)
                texts += node.Scalar();
            // This counts from the first text. The loop below makes it count from the record.
            record.start = uint32_t(place->second);
        } else if (node.IsSequence() || node.IsMap()) {
            record.kind = node.IsMap() ? Kind::Keys : Kind::List;
            record.size = uint32_t(node.size());
            record.start = uint32_t((firstPart - i) * sizeof record);
            for (const auto& part : node)
                if (node.IsMap())
                    nodes.insert(nodes.end(), {part.first, part.second});
                else
                    nodes.push_back(part);
            if (nodes.size() > mostNodes)
                throw Fault("it is too large");
        }
        records.push_back(record);
    }
    for (size_t i = 0; i < records.size(); ++i)
        if (records[i].kind <= Kind::Quoted)
            records[i].start += uint32_t((records.size() - i) * sizeof records[i]);

    const Head head{.count = uint32_t(records.size())};
    const size_t recordBytes = records.size() * sizeof records[0];
    Bytes packed(sizeof head + recordBytes + texts.size());
    std::memcpy(packed.data(), &head, sizeof head);
    std::memcpy(packed.data() + sizeof head, records.data(), recordBytes);
    std::memcpy(packed.data() + sizeof head + recordBytes, texts.data(), texts.size());
    return packed;
}

// Damaged or hostile files may come with a download. Each record has to be a part of exactly one
// record before it, so that no walk leaves the file or runs for ever.
Outline Outline::open(const Bytes& packed)
{
    constexpr int deepest = 500;
    const auto require = [](bool isRight) {
        if (!isRight)
            throw Fault("it is damaged");
    };
    Head head;
    require(packed.size() >= sizeof head);
    std::memcpy(&head, packed.data(), sizeof head);
    const size_t bytes = packed.size() - sizeof head;
    require(head.count > 0 && head.count <= bytes / sizeof(Record));

    const auto* const records = reinterpret_cast<const Record*>(packed.data() + sizeof head);
    size_t known = 1, levelEnd = 1;
    int depth = 0;
    for (size_t i = 0; i < head.count; ++i) {
        const Record& record = records[i];
        const size_t room = bytes - i * sizeof record;
        if (record.kind <= Kind::Quoted)
            require(record.start <= room && record.size <= room - record.start);
        else if (record.kind != Kind::Nothing) {
            require(record.kind <= Kind::Keys && record.start == (known - i) * sizeof record);
            known += size_t(record.size) * (record.kind == Kind::Keys ? 2 : 1);
            require(known <= head.count);
        }
        if (i + 1 == levelEnd) {
            levelEnd = known;
            require(++depth <= deepest);
        }
    }
    require(known == head.count);
    return Outline(records);
}

OutlineFile::OutlineFile(const Bytes& content)
    : ownPacked_(isPacked(content) ? Bytes() : packText(content)),
      top_(Outline::open(ownPacked_.empty() ? content : ownPacked_))
{
}

}
