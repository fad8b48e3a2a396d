/*
 * Turns YAML layout files into one packed outline for each template. packLayouts() first gathers
 * the shared styles, then parses each layout file, adds the file's own styles to a copy of the
 * shared ones, and packs its templates with the styles spelled out. A file that can't be parsed is
 * logged and counts as one without keys, so the others are still packed.
 */
#include "engine/templates/layout_source.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/outline.h"
#include "engine/templates/styles.h"

#include <set>

namespace engine {

namespace {

bool isStylesFile(const Text& path)
{
    return path == "styles.yaml" || path.ends_with("/styles.yaml");
}

// Returns the keys of the file, or none if it is damaged.
YAML::Node parse(const ResourceFile& file)
{
    try {
        const YAML::Node root = YAML::Load(Text(asText(file.content)));
        if (root.IsMap())
            return root;
        // An empty file is null, and passes without a complaint.
        if (!root.IsNull())
            LayoutSource{file.name, {}}.complain(root, "a template needs keys");
    } catch (const YAML::Exception& problem) {
        Log::error(file.name + ":" + std::to_string(problem.mark.line + 1) + ": " + problem.msg);
    }
    return YAML::Node(YAML::NodeType::Map);
}

}

void LayoutSource::complain(const YAML::Node& where, const Text& problem) const
{
    // The lines of a mark count from 0, so the first line is reported as 1.
    Log::error(file + ":" + std::to_string(where.Mark().line + 1) + ": " + problem);
}

std::vector<ResourceFile> packLayouts(std::span<const ResourceFile> files)
{
    Styles common;
    for (const ResourceFile& file : files)
        if (isStylesFile(file.name))
            common.add(parse(file));

    std::vector<ResourceFile> packed;
    std::set<Text> names;
    for (const ResourceFile& file : files) {
        if (!file.name.ends_with(".yaml") || isStylesFile(file.name))
            continue;
        const LayoutSource source{file.name, parse(file)};
        // A copy for each file keeps the styles of one layout out of the next.
        Styles styles = common;
        styles.add(source.keys);
        // Names are shared by all files: the first template of a name is packed, and later ones
        // are passed over. An entry without a value is still a template.
        for (const auto& entry : source.keys) {
            const auto name = entry.first.as<Text>("");
            if (!entry.second.IsMap() && !entry.second.IsNull())
                source.complain(entry.first, "a template needs keys");
            else if (!Styles::isSection(name) && names.insert(name).second)
                packed.push_back(
                    {name + ".layout", Outline::pack(styles.spellOut({file.name, entry.second}))});
        }
    }
    return packed;
}

}
