#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

class Player3D;

// The effects that buffs show on a figure.
class Player3DBuffManager : public Object {
public:
    void Init(const Ref<Player3D>& owner);
    void AddBuff(int32_t buffID);
    void RemoveBuff(int32_t buffID);

    // Loads the template of an effect, and keeps it until the program ends.
    static void LoadBuff(const Text& name, const Callback<Value, Value>& callBack = {},
                         const Value& param = {});

private:
    void OnLoadBuffDone(const Value& asset, const Value& param);

    Ref<Player3D> player;
    Map<int32_t, Ref<Node>> buffDic;
    List<int32_t> buffLoadingList;
};

// Turns the effect of a buff with the body.
class Player3DBuff : public Component {
public:
    void SetBodyModel(const Ref<Node>& body);

protected:
    void onFrame() override;

private:
    Ref<Node> bodyModel;
};
