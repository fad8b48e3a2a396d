#include "core/format_text.h"
#include "core/global.h"
#include "engine/registry.h"

List<Text> Global::NumberToCharacter = [] {
    List<Text> none;
    none.resize(31);
    return none;
}();
List<Text> Global::WIFITip = {"20ms", "21ms", "22ms", "23ms", "24ms", "25ms",
                              "26ms", "27ms", "28ms", "29ms", "30ms"};

Text Global::GetTip(const Text& key, const ValueList& args)
{
    const std::array<Value, 1> keys{key};
    const auto row = Registry::callStatic("JsonDB", "Get_words_configDB", keys).to<Ref<Object>>();
    return row ? formatText(Registry::get(*row, "_content").to<Text>(), args.view()) : Text();
}
