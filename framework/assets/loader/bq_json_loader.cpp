/*
 * Hands a requested table to the request's loadJsonDone callback within the same call. The name
 * library is parsed from a built-in text; other tables come from rows already in
 * BQJsonUtil::otherJson.
 */
#include "assets/loader/bq_json_loader.h"

#include "core/text/json.h"
#include "engine/assets/resource.h"

// Makes a table of the rows. A row that is no JSON object becomes none.
template<class Rows>
static Value tableOf(const Rows& rows)
{
    ValueMap table;
    for (const auto& row : rows)
        table.set(row.key, row.value.kind() == Kind::Map ? row.value : Value());
    return table;
}

void BQJsonLoader::BeginLoadJson(const Ref<InitParam>& initParam)
{
    const Text& path = initParam->resourcesPath;
    Value table;
    if (path == "Json/name_library") {
        const Ref<TextAsset> library = builtin<TextAsset>(path);
        if (!library)
            return;
        table = tableOf(parseJson(library->text()).to<ValueMap>());
    } else if (const Text name = path.substr(path.rfind('/') + 1); !name.empty()) {
        // The key is what follows the last slash: "Json/item" looks up "item". For an unknown
        // table the callback gets an empty value.
        if (const Map<Text, JsonData> rows = BQJsonUtil::otherJson.get(name, nullptr))
            table = tableOf(rows);
    }
    initParam->loadJsonDone(table, initParam->loadJsonDoneParam);
}
