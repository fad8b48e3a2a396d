/*
 * Packs resource files into one block of bytes and reads them back. Reading first checks the whole
 * block and lists its entries as views, then turns them into files that own their bytes. Resources
 * are made from these only when they are asked for, and are then registered under the bundle's id
 * and their name, so later requests find the same object.
 */
#include "engine/assets/bundle.h"

#include "engine/assets/loaded.h"
#include "engine/base/files.h"
#include "engine/base/log.h"

#include <protozero/pbf_reader.hpp>
#include <protozero/pbf_writer.hpp>

#include <algorithm>
#include <cstring>

namespace engine {

namespace {

enum BundleField { Count = 1, File = 2 };
enum FileField { Name = 1, Content = 2 };

// One file of a bundle. Its content is a view into the bundle's bytes.
struct Entry {
    Text name;
    std::string_view content;
};

// Unknown fields are skipped, and a missing one leaves its part of the entry empty. The views hold
// only while the bundle's bytes stay unchanged.
Entry readEntry(protozero::pbf_reader message)
{
    Entry entry;
    while (message.next()) {
        if (message.tag() == Name)
            entry.name = message.get_string();
        else if (message.tag() == Content) {
            const auto content = message.get_view();
            entry.content = {content.data(), content.size()};
        } else
            message.skip();
    }
    return entry;
}

// The try covers the whole function, so the parser's own exceptions also end as a log line and no
// result.
std::optional<std::vector<Entry>> readEntries(const Bytes& bytes, const Text& name)
try {
    constexpr auto signature = Bundle::signature;
    if (bytes.size() < signature.size() ||
        !std::equal(signature.begin(), signature.end(), bytes.begin()))
        throw Fault("it is no bundle");
    const std::string_view body = asText(bytes).substr(signature.size());
    protozero::pbf_reader message(body.data(), body.size());
    std::vector<Entry> entries;
    std::optional<size_t> count;
    while (message.next()) {
        if (message.tag() == Count)
            count = message.get_uint32();
        else if (message.tag() == File)
            entries.push_back(readEntry(message.get_message()));
        else
            message.skip();
    }
    // Bytes that were cut off exactly between two files still parse well, and only the count
    // reveals it. A missing count differs from any number, so it fails here too.
    if (entries.size() != count)
        throw Fault("it is not complete");
    return entries;
} catch (const std::exception& problem) {
    Log::error("can't open the bundle " + name + ": " + problem.what());
    return std::nullopt;
}

bool isLayout(const ResourceFile& file)
{
    return file.name.ends_with(".layout") || file.name.ends_with(".yaml");
}

}

bool Bundle::isWhole(const Bytes& bytes, const Text& name)
{
    return readEntries(bytes, name).has_value();
}

Ref<Bundle> Bundle::read(Bytes bytes, const Text& name)
{
    const auto entries = readEntries(bytes, name);
    if (!entries)
        return nullptr;
    const auto bundle = make<Bundle>();
    bundle->setName(name);

    // Most bundles hold one large file and little else. So the large file isn't copied, but moved
    // to the start of the bundle's memory, which it keeps.
    const auto isBulk = [&](const Entry& entry) { return entry.content.size() > bytes.size() / 2; };
    // At most one entry can be larger than half of all the bytes. The others must be copied before
    // the move below, which may overwrite them.
    for (const Entry& entry : *entries)
        bundle->files_.push_back(
            {entry.name,
             isBulk(entry) ? Bytes() : Bytes(entry.content.begin(), entry.content.end())});
    if (const auto bulk = std::ranges::find_if(*entries, isBulk); bulk != entries->end()) {
        // The source and destination may overlap, which memcpy doesn't allow. From here on the
        // entries' views no longer show their contents, but their sizes still hold.
        std::memmove(bytes.data(), bulk->content.data(), bulk->content.size());
        bytes.resize(bulk->content.size());
        bundle->files_[size_t(bulk - entries->begin())].content = std::move(bytes);
    }
    return bundle;
}

Bytes Bundle::write(std::span<const ResourceFile> files)
{
    Text data(signature.begin(), signature.end());
    protozero::pbf_writer message(data);
    message.add_uint32(Count, uint32_t(files.size()));
    for (const ResourceFile& file : files) {
        // The nested writer fills in its message's length when it is destroyed, so it must end
        // with each pass, before the next file is begun.
        protozero::pbf_writer entry(message, File);
        entry.add_string(Name, file.name);
        entry.add_bytes(Content, reinterpret_cast<const char*>(file.content.data()),
                        file.content.size());
    }
    return {data.begin(), data.end()};
}

List<Text> Bundle::names() const
{
    List<Text> names;
    for (const ResourceFile& file : files_)
        if (!isLayout(file))
            names.add(resourceName(file.name));
    return names;
}

// Looks among the loaded resources first, so these can still be found after unload(true) has
// dropped the files. If several files yield the same name, the first one wins. The maker gets all
// files, because a template needs the layouts beside it.
Ref<Object> Bundle::get(const Text& name)
{
    if (auto loaded = Loaded::find(instanceId(), name))
        return loaded;
    for (const ResourceFile& file : files_)
        if (!isLayout(file) && resourceName(file.name) == name) {
            const Ref<Object> resource = makeResource(file, files_, this->name());
            Loaded::add(instanceId(), name, resource);
            return resource;
        }
    return nullptr;
}

void Bundle::unload(bool keepLoaded)
{
    // Frees the contents, after which names() is empty and get() can't make anything new.
    files_.clear();
    if (!keepLoaded)
        Loaded::unloadAll(instanceId());
}

}
