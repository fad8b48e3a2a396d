/*
 * Turns the marks of names, items and tags in chat text into links and colours that a label can
 * show. The methods take a text and return a new one, and share no state. The name and item steps
 * run on rewriteSpans, which finds the spans while a small function decides what each becomes.
 * FormatNameArea and BuildPlayerName read the same opening mark but different closing ones, so
 * each leaves the other's names alone.
 */
#include "social/chat/chat_message.h"

#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/text/players_words.h"

namespace {

constexpr std::string_view beforeName = "[name]", afterName = "[#]", afterLinkedName = "[/name]";

// Returns the last closing mark before the next name begins. A name may hold closing marks itself,
// so it doesn't end with the first one.
size_t endOfName(std::string_view text, size_t inner)
{
    // A missing mark gives npos, the largest size_t, so min() picks the mark that was found. The
    // result is npos only if both are missing.
    const size_t first = std::min(text.find(afterName, inner), text.find(afterLinkedName, inner));
    if (first == text.npos)
        return first;
    const std::string_view untilNext = text.substr(0, text.find(beforeName, first));
    // As a signed number npos becomes -1, so a missing mark loses in max(). In
    // "[name]a[#]b[/name]" the marks stand at 7 and 11, and 11 wins: the name is "a[#]b".
    const auto last = [&](std::string_view mark) { return ptrdiff_t(untilNext.rfind(mark)); };
    return size_t(std::max(last(afterName), last(afterLinkedName)));
}

size_t endOfItem(std::string_view text, size_t inner)
{
    return text.find("##", inner);
}

// Replaces each text between two marks, together with the marks, by what `rewrite` makes of it.
// Where `rewrite` returns nothing, the text stays. Players write these marks too, so the result
// isn't searched for marks again.
Text rewriteSpans(const Text& text, std::string_view opening, std::string_view closing,
                  size_t (*findEnd)(std::string_view text, size_t inner),
                  const std::function<std::optional<Text>(const Text& inner)>& rewrite)
{
    Text result;
    size_t copied = 0;
    for (size_t at = 0; (at = text.find(opening, at)) != Text::npos;) {
        const size_t inner = at + opening.size(), end = findEnd(text, inner);
        // Without an end after this opening, a later one can't have an end either, so the search
        // stops.
        if (end == Text::npos)
            break;
        // `findEnd` may stop at a closing mark of another kind, as endOfName does. Such a span
        // isn't rewritten.
        const bool isClosed = text.compare(end, closing.size(), closing) == 0;
        if (const auto written =
                isClosed ? rewrite(text.substr(inner, end - inner)) : std::nullopt) {
            result += text.substr(copied, at - copied) + *written;
            // Both positions jump behind the closing mark. After a refused span only `at` moves,
            // by one character, so an opening inside that span can still be found, and the skipped
            // text is copied later because `copied` stays behind.
            at = copied = end + closing.size();
        } else
            ++at;
    }
    return result + text.substr(copied);
}

bool isAllDigits(std::string_view text)
{
    return !text.empty() && text.find_first_not_of("0123456789") == text.npos;
}

// Removes the number of a server, such as "(12)", from a name.
Text withoutNumber(const Text& name)
{
    // In "Bob(12)" the bracket is at 3 and the first non-digit after it at 6, a ")", so "(12)"
    // goes. "()" stays because it holds no digit. The first number found ends the search, but its
    // repeats in the name go with it.
    for (size_t at = 0; (at = name.find('(', at)) != Text::npos; ++at) {
        const size_t end = name.find_first_not_of("0123456789", at + 1);
        if (end != Text::npos && end > at + 1 && name[end] == ')')
            return replaceAll(name, name.substr(at, end + 1 - at), "");
    }
    return name;
}

// Returns the first mark of an item, such as "##12,words##". It ends with the last "##" before a
// blank.
std::string_view itemMark(std::string_view text)
{
    for (size_t at = 0; (at = text.find("##", at)) != text.npos; ++at) {
        const std::string_view word = text.substr(at, text.find_first_of(" \t\r\n", at) - at);
        const size_t comma = word.find(','), end = word.rfind("##");
        // In "##12,words##" the comma is at 4, the digits before it are "12", and the last "##" is
        // at 10. "##12,##" is refused, since nothing stands between the comma and the end.
        if (comma != word.npos && isAllDigits(word.substr(2, comma - 2)) && end > comma + 1)
            return word.substr(0, end + 2);
    }
    return {};
}

}

Text ChatMessage::FormatNameArea(const Text& text)
{
    return rewriteSpans(text, beforeName, afterName, endOfName, [](const Text& inner) {
        // A name may hold further opening marks, which are dropped here. If nothing is left of the
        // name, the whole span stays as it was written.
        const Text name = withoutNumber(replaceAll(inner, "[name]", ""));
        return name.empty() ? std::nullopt : std::optional(asPlainWords(name));
    });
}

Text ChatMessage::ReplaceTag(const Text& text)
{
    // The opening tag is matched without its bracket, so that "[vrl=...]" keeps what follows.
    return replaceAll(replaceAll(text, "[/vrl]", "[/url]"), "[vrl", "[url");
}

Text ChatMessage::BuildPlayerName(const Text& text)
{
    return rewriteSpans(text, beforeName, afterLinkedName, endOfName, [](const Text& name) {
        const Text words = "[00FF00][" + asPlainWords(name) + "][-]";
        // A bracket or colon in the name could break the link around it, so such a name gets its
        // colour but no link.
        const bool fitsIntoLink = name.find_first_of("[]:") == Text::npos;
        return fitsIntoLink ? "[url=event:local_name_" + name + "]" + words + "[/url]" : words;
    });
}

Text ChatMessage::BuildItem(const Text& text)
{
    return rewriteSpans(text, "##", "##", endOfItem, [](const Text& inner) -> std::optional<Text> {
        // The text has to end with a colon and one digit. "Sword:3" and "Sword:3:1" pass, while
        // "Sword:12" stays as it is.
        if (inner.size() < 3 || inner[inner.size() - 2] != ':' ||
            !isAllDigits(inner.substr(inner.size() - 1)) ||
            inner.find_first_of("#\n\t\r\v") != Text::npos)
            return {};
        const size_t colon = inner.find(':');
        const Text name = inner.substr(0, colon);
        // The quality stands between the first and the second colon, or runs to the end if there
        // is no second. "Sword:3:1" gives "3", and so a link to "Sword" in [F100FF].
        const Text quality = inner.substr(colon + 1, inner.find(':', colon + 1) - colon - 1);
        return "[url=event:local_tipitm_" + name + "]" + buildItemColor(BQUtil::ParseInt(quality)) +
               name + "[-][/url]";
    });
}

Text ChatMessage::buildItemColor(int32_t quality)
{
    static constexpr const char* colours[] = {"[00FF00]", "[00B1FF]", "[F100FF]", "[FF8400]",
                                              "[FF0000]"};
    // Qualities count from 1, the array from 0. Any number outside 1 to 5 gives white.
    return quality >= 1 && quality <= std::ssize(colours) ? colours[quality - 1] : "[FFFFFF]";
}

// Moves the link of an item to the item's mark. The link ends the text, and looks like
// "[url=event:local_tipitm_Sword,...,4]".
Text ChatMessage::ItmeFilter(const Text& text)
{
    constexpr std::string_view opening = "[url=event:local_tipitm_";
    const size_t link = text.rfind(opening), end = text.rfind(']');
    // A link at position 0 has no room for a mark before it, so the text is returned unchanged.
    if (link == Text::npos || link == 0 || end == Text::npos || end < link)
        return text;
    const std::string_view mark = itemMark(text);
    const size_t first = link + opening.size();
    // The item ends at the first "_" or else at the last "]". "Sword,7,4" then gives the name
    // "Sword" and, after its last comma, the quality 4.
    const Text item = text.substr(first, std::min(text.find('_', first), end) - first);
    if (mark.empty() || item.find(',') == Text::npos)
        return text;

    Text name = item.substr(0, item.find(','));
    if (const Text quality = item.substr(item.rfind(',') + 1); isAllDigits(quality))
        name = buildItemColor(BQUtil::ParseInt(quality)) + name + "[-]";
    const auto at = size_t(mark.data() - text.data());
    return text.substr(0, at) + text.substr(link) + name + "[/url]" + text.substr(at + mark.size());
}

Text ChatMessage::TipStringHander(const Text& text)
{
    // The pairs are applied in turn as plain text. It takes two of them to turn "<font
    // color='#FF0000'>" into "[FF0000]".
    static constexpr std::pair<const char*, const char*> tags[] = {
        {"<br>", "\n"},          {"<br/>", "\n"}, {"</br>", ""},
        {"<font color='#", "["}, {"'>", "]"},     {"</font>", ""},
    };
    Text result = text;
    for (const auto& [tag, mark] : tags)
        result = replaceAll(result, tag, mark);
    return result;
}
