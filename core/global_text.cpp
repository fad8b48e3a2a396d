#include "core/format_text.h"
#include "core/global.h"
#include "engine/registry.h"

Text Global::GetTip(const Text& key, const ValueList& args)
{
    const std::array<Value, 1> keys{key};
    const auto row = Registry::callStatic("JsonDB", "Get_words_configDB", keys).to<Ref<Object>>();
    return row ? formatText(Registry::get(*row, "_content").to<Text>(), args.view()) : Text();
}
