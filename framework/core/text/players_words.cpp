#include "core/text/players_words.h"

#include "core/text/format_text.h"
#include "core/text/string_helper.h"

// "[c]" is a mark that does nothing. It can't be cut out as the number of a server can, and so
// "[u(1)rl=" comes to nothing either.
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
