#include "core/text/players_words.h"

#include "core/text/format_text.h"
#include "core/text/string_helper.h"

// The mark "[c]" doesn't show, and before each sign it keeps "[url=" from being a link. It does so
// for "[u(1)rl=" as well, which becomes "[url=" when a server's number is cut out of a name.
Text asPlainWords(const Text& words)
{
    Text plain = words;
    for (const Text sign : {"=", ":", "#"})
        plain = replaceAll(plain, sign, "[c]" + sign);
    return plain;
}

List<Text> fieldsWithWords(const Text& text, int32_t count)
{
    const List<Text> fields = StringHelper::SplitString(text, '#');
    while (fields.size() > count) {
        fields[1] += "#" + fields[2];
        fields.removeAt(2);
    }
    return fields;
}
