/*
 * Takes the server's text about an absence apart, at ';' first, then at '#', and at ',' within an
 * offer. If a part is missing on any of these levels, the whole text yields nothing, so a caller
 * never gets a half-filled result.
 */
#include "activities/offline/offline_content.h"

#include "config/table_text.h"
#include "core/text/parse.h"

static std::optional<float> shareOf(const Text& part, const Text& whole)
{
    const uint32_t divisor = BQUtil::ParseUInt(whole);
    // "50" of "200" gives 0.25. A whole of 0, as in OfflineContent::empty, gives no share instead
    // of a division by zero.
    if (divisor == 0)
        return {};
    return float(BQUtil::ParseUInt(part)) / float(divisor);
}

static std::optional<OfflineContent::Offer> parseOffer(const Text& told)
{
    enum { Experience, Price, Reached, OfLevel, Levels, Fields };
    const List<Text> fields = TableText::entries(told, ',');
    // Fields, the last enumerator, equals the number of fields before it, 5; further fields are
    // ignored.
    if (fields.size() < Fields)
        return {};
    return OfflineContent::Offer{fields[Experience], fields[Price],
                                 shareOf(fields[Reached], fields[OfLevel]),
                                 BQUtil::ParseInt(fields[Levels])};
}

std::optional<OfflineContent> OfflineContent::parse(const Text& told)
{
    enum { Time, Experience, Offers, Buttons, Parts };
    const List<Text> parts = TableText::entries(told, ';');
    if (parts.size() < Parts)
        return {};
    const List<Text> time = TableText::entries(parts[Time], '#'),
                     experience = TableText::entries(parts[Experience], '#'),
                     offers = TableText::entries(parts[Offers], '#');
    // Makes sure that the indices 0 and 1 below exist.
    if (time.size() < 2 || experience.size() < 2 || offers.size() < 2)
        return {};
    const auto single = parseOffer(offers[0]), twice = parseOffer(offers[1]);
    if (!single || !twice)
        return {};
    return OfflineContent{BQUtil::ParseInt(time[0]),
                          BQUtil::ParseInt(time[1]),
                          shareOf(experience[0], experience[1]),
                          *single,
                          *twice,
                          parts[Buttons]};
}
