#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

// Hands out a JSON table as a map of its rows: the library of names, or a table that scripts added.
class BQJsonLoader : public Object {
public:
    using LoadJsonDone = Callback<Value, Value>;  // the table or none, and the parameter

    struct InitParam : Object {
        Text resourcesPath;
        Ref<Component> component;
        LoadJsonDone loadJsonDone;
        Value loadJsonDoneParam;
    };

    void BeginLoadJson(const Ref<InitParam>& initParam);  // calls back before it returns

    Ref<InitParam> initParam;
};
