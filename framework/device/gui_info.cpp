/*
 * Chooses a texture family by looking for each family's marker words in the stored list of
 * extensions.
 */
#include "device/gui_info.h"

#include "engine/platform/device.h"

GUIInfo::Support GUIInfo::getSupportType() const
{
    // The order decides if a list names several families: with both "pvrtc" and "astc" in it, the
    // result is PVRTC.
    const std::pair<List<Text>, Support> families[] = {
        {PVRTC4_STRING, Support::PVRTC}, {ATC8_STRING, Support::ATC},   {DXT5_STRING, Support::DXT},
        {ASTC8X8_STRING, Support::ASTC}, {ETC28_string, Support::ETC2},
    };
    const Text chip = GetGPUInfo();
    for (const auto& [words, family] : families)
        if (IsSupport(chip, words))
            return family;
    return Support::RGB16;
}

Text GUIInfo::GetGPUInfo() const
{
    return Settings::getText("GPUInfo");
}

bool GUIInfo::IsSupport(const Text& extension, const List<Text>& candidate) const
{
    // Takes uint8_t because std::tolower is undefined for negative values, which a signed char
    // above 127 would give.
    const auto lower = [](uint8_t c) { return std::tolower(c); };
    return std::ranges::any_of(candidate.view(), [&](const Text& word) {
        return !std::ranges::search(extension, word, {}, lower, lower).empty();
    });
}
