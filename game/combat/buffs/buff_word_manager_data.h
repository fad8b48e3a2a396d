#pragma once

#include "core/custom_behavior.h"
#include "ui/panels/view_logic.h"

namespace engine {
class Sprite;
}
class BuffWordManagerData;

// The sign of one buff, which empties as the buff runs out.
class BuffWord : public Component {
public:
    void Begin(const Ref<BuffWordManagerData>& owner, const Text& bgName, const Text& fgName,
               float time, const Text& kind);
    Text GetType() const;
    bool IsType(const Text& targetType) const;
    void SetIndex(int32_t place);
    int32_t GetIndex() const;

    Ref<Sprite> spriteBg, spriteFg;

protected:
    void onFrame() override;

private:
    Ref<BuffWordManagerData> manager;
    Text type;
    int32_t index = -1;
    float allTime = 0, nowTime = 0;
};

// The signs that announce the hero's new buffs, one of each kind.
class BuffWordManagerData : public BQBaseData {
public:
    struct PlayParam : Object {
        int32_t buffID = 0;
        int32_t time = 0;  // seconds
    };

    void Remove(const Ref<BuffWord>& buffWord);

    Ref<BuffWord> buffWordBlueprint;
    Ref<Node> blueprintParent;
    Callback<Ref<BuffWord>> LogicRemove;
    DataCallLogic LogicOnDestroy;

protected:
    void onCreate() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class BuffWordManagerLogic : public ViewLogic<BuffWordManagerData> {
public:
    BuffWordManagerLogic();

    void OnPlayBuffWord(const Ref<BuffWordManagerData::PlayParam>& param);
    void LogicRemove(const Ref<BuffWord>& buffWord);
    void LogicOnDestroy();

private:
    void bind() override;
    void removeAll();
    int32_t AddInDic(const Ref<BuffWord>& buffWord);         // returns the sign's place, or -1
    int32_t FindSameTypeBuff(const Text& targetType) const;  // returns that buff's place, or -1

    Map<int32_t, Ref<BuffWord>> buffWordDic;  // by place
};

}
