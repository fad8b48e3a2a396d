/*
 * Small helpers that the tip builders share: joining lines, colouring names and finding the player
 * a tip is about. wearer relies on isOwn, so -1 and the main character's own ID both lead to the
 * main character, and other IDs are looked up on the map.
 */
#include "items/tip_texts/tip_words.h"

#include "net/client_state.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"

namespace tipWords {

Text joinLines(std::initializer_list<Text> lines)
{
    Text joined;
    for (const Text& line : lines)
        if (!line.empty())
            joined += (joined.empty() ? "" : "<br>") + line;
    return joined;
}

Text inQualityColor(int32_t quality, const Text& name)
{
    constexpr const char* colors[] = {"[00FF00]", "[00B1FF]", "[F100FF]", "[FF8400]", "[FF0000]"};
    // Qualities outside 1 to 5 have no colour and leave the name unmarked.
    return quality >= 1 && quality <= 5 ? colors[quality - 1] + name + "[-]" : name;
}

bool isOwn(const ClientState& client, int32_t target)
{
    return target == -1 || uint32_t(target) == client.mMainCharacter->mID;
}

Ref<InterMsg::InterGhost> wearer(const ClientState& client, int32_t target)
{
    if (isOwn(client, target))
        return client.mMainCharacter;
    return client.mMap ? client.mMap->mMiniGhosts.get(uint32_t(target)) : nullptr;
}

int32_t antiMagicPercent(const ClientState& client, int32_t antiMagic)
{
    return client.mMaxMagicAnti == 0 ? 0 : antiMagic / client.mMaxMagicAnti * 100;
}

}
