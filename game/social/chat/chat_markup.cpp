/*
 * Converts chat lines between the form in which they are sent and the form that a label shows, and
 * finds voice messages, red packets and emoticons in them. Text for a label is shortened first,
 * which limits the work that a long line can cause. After that, unmasked turns the masked links
 * back and leaves few emoticons. A tapped link goes through runLink, which asks mayRun before it
 * hands the link on.
 */
#include "social/chat/chat_markup.h"

#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/base/utf8.h"
#include "protocol/records/chat.h"
#include "tasks/xml_data_parse.h"
#include "ui/color_format_helper.h"

namespace chat {

namespace {

constexpr std::string_view voiceOpening = "soundKey#", packetOpening = "url=event:redpacket";

size_t endOfDigits(const Text& line, size_t from)
{
    // Returns `from` itself if no digit stands there, and the size of the line if the digits reach
    // its end.
    return std::min(line.find_first_not_of("0123456789", from), line.size());
}

// Returns the positions of the "$" that end emoticon codes such as "#12$".
std::vector<size_t> emoticonEnds(const Text& line)
{
    std::vector<size_t> ends;
    for (size_t at = 0; (at = line.find('#', at)) != Text::npos; ++at) {
        // In "#12$" at position 0, `end` is 3 and `digits` is 2. "#$" and "#12345$" are not codes.
        const size_t end = endOfDigits(line, at + 1), digits = end - at - 1;
        if (digits >= 1 && digits <= 4 && line[end] == '$')
            ends.push_back(end);
    }
    return ends;
}

// Keeps the first ten emoticons, and leaves the other codes as text. A player can type many codes,
// and the whole label is laid out anew for each picture.
Text withFewEmoticons(Text line)
{
    constexpr size_t mostPictures = 10;
    // Works from the back, because the wide sign takes more bytes than "$" and would shift the
    // positions behind it. Of twelve codes the last two lose their "$".
    for (std::vector<size_t> ends = emoticonEnds(line); ends.size() > mostPictures; ends.pop_back())
        line.replace(ends.back(), 1, "＄");
    return line;
}

// Returns the first link to a red packet that has at least so many numbers. The result ends with
// the last of these numbers.
std::string_view packetLink(const Text& line, int numbers)
{
    for (size_t at = 0; (at = line.find(packetOpening, at)) != Text::npos; ++at) {
        size_t end = at + packetOpening.size();
        int found = 0;
        // Each number needs a "_" and at least one digit. With two numbers,
        // "url=event:redpacket_5_9_0" gives "url=event:redpacket_5_9".
        for (; found < numbers && line[end] == '_' && endOfDigits(line, end + 1) > end + 1; ++found)
            end = endOfDigits(line, end + 1);
        if (found == numbers)
            return std::string_view(line).substr(at, end - at);
    }
    return {};
}

}

Text mask(Text line)
{
    // The words are replaced wherever they stand, so "curl" becomes "c***". As unmasked turns back
    // only marks next to a bracket, such a word stays changed.
    for (const char* word : {"url", "vrl", "URL", "VRL"})
        line = replaceAll(line, word, "***");
    return line;
}

Text shortened(const Text& line)
{
    constexpr int longest = 1024;  // players send at most 511, and the server adds links
    return Text(firstUnits(line, longest));
}

Text unmasked(const Text& line)
{
    const Text words = shortened(line);
    return withFewEmoticons(replaceAll(replaceAll(words, "[***", "[url"), "***]", "url]"));
}

Text forDisplay(const Text& line, bool isOfSystem)
{
    // The line is cut before GetShortName too, so that the search for names is limited as well.
    return unmasked(isOfSystem ? StringHelper::GetShortName(shortened(line)) : line);
}

bool isOfSystem(const ChatItemParam& line)
{
    return line.itemType == ChatType::SYSTEM || line.roleid < 1;
}

Text inOneLine(const Text& line)
{
    Text words = shortened(line);
    // The letter is taken as unsigned, or the bytes of Chinese characters could count as negative
    // and turn into spaces.
    std::ranges::replace_if(words, [](unsigned char letter) { return letter < ' '; }, ' ');
    return words;
}

bool mayRun(const Text& link, bool isOfSystem)
{
    // No link runs before XmlDataParse has its instance. Links of the system skip the check for
    // players.
    return XmlDataParse::mInstance && !link.empty() &&
           (isOfSystem || XmlDataParse::isForPlayers(link));
}

void runLink(const Text& link, bool isOfSystem)
{
    if (mayRun(link, isOfSystem))
        XmlDataParse::mInstance->ParseLinkText(link);
}

Text withItemLink(Text line, const Text& name, int32_t typeId, int32_t quality)
{
    // An empty name would be found at position 0, so it is ruled out. A line without the name
    // comes back unchanged.
    if (const size_t at = line.find(name); !name.empty() && at != Text::npos)
        line.replace(at, name.size(),
                     "[url=event:local_goodsTips_" + std::to_string(typeId) + "_%d]" +
                         ColorFormatHelper::GetHexColorByQuality(quality) + name + "[-][/url]");
    return line;
}

bool hasTooManyEmoticons(const Text& line)
{
    constexpr size_t most = 4;
    return emoticonEnds(line).size() > most;
}

std::optional<Voice> voiceIn(const Text& line)
{
    // In seconds. The game is silent for as long as the line claims, so the claim is limited.
    constexpr int32_t longest = 300;
    const size_t at = line.find(voiceOpening);
    if (at == Text::npos)
        return {};
    // In "soundKey#12#file#" the seconds start at 9 and the second "#" is at 11, so the key starts
    // at 12.
    const size_t length = at + voiceOpening.size(), between = line.find('#', length);
    if (between == Text::npos)
        return {};
    // If the last "#" is absent, the key runs to the end of the line.
    const Text key = line.substr(between + 1, line.find('#', between + 1) - between - 1);
    if (!isVoiceKey(key))
        return {};
    // A claim of 999 seconds becomes 300.
    return Voice{
        key, std::clamp(BQUtil::ParseInt(line.substr(length, between - length)), 0, longest), at};
}

bool isVoiceKey(const Text& key)
{
    constexpr size_t longest = 128;
    // isalnum must not get a negative value, hence the unsigned letter. The limit of 0x80 keeps
    // the result to ASCII whatever the locale.
    const auto isPlain = [](unsigned char letter) {
        return letter < 0x80 &&
               (std::isalnum(letter) || letter == '_' || letter == '-' || letter == '.');
    };
    // "a.b" passes, while ".a", "a..b" and "a/b" fail.
    return !key.empty() && key.size() <= longest && key.front() != '.' &&
           key.find("..") == Text::npos && std::ranges::all_of(key, isPlain);
}

Text voiceMarker(const Text& seconds, const Text& key)
{
    // Must stay in step with voiceIn, which reads this form.
    return Text(voiceOpening) + seconds + "#" + key + "#";
}

std::optional<RedPacket> redPacketIn(const Text& line)
{
    if (line.find("event:redpacket_") == Text::npos)
        return {};
    // The parts are the opening, the id, the description and the state, so the numbers start at
    // index 1.
    const List<Text> parts = StringHelper::SplitString(Text(packetLink(line, 3)), '_');
    // A link that lacks one of the three numbers still counts as a red packet, but with the id 0.
    // This relies on an empty text splitting into no parts.
    if (parts.empty())
        return RedPacket{};
    return RedPacket{BQUtil::ParseInt(parts[1]), BQUtil::ParseInt(parts[2]), parts[3] == "1"};
}

Text withRedPacketState(const Text& line)
{
    const Text link(packetLink(line, 2));
    // "redpacket_5_9" becomes "redpacket_5_9_0". If a state is there already, it moves one place
    // back, and redPacketIn reads the new 0 instead.
    return link.empty() ? line : replaceAll(line, link, link + "_0");
}

Text titleSprite(int32_t title)
{
    static constexpr std::pair<int32_t, const char*> marks[] = {
        {202, "jingying"},        {203, "img_fumen"},     {204, "img_menzhu"},
        {999, "img_zhidao"},      {10502, "chengzhu"},    {11301, "img_xianzhun"},
        {11302, "img_xianjun"},   {11303, "img_zhenjun"}, {11304, "img_xianshi"},
        {11305, "img_tianjiang"},
    };
    for (const auto& [id, sprite] : marks)
        if (id == title)
            return sprite;
    return {};
}

}
