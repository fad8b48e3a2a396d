#pragma once

#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

#include <map>

namespace FuBenDisplayInfo {
struct VecLeftTipsInfo;
struct sLeftTipsInfo;
}
struct fbleftdisplyDB;

// A thing to do in a siege. Its text stands in a table, with marks for the server's values, and
// maybe with a time that counts down.
class SiegeTip : public Object {
public:
    SiegeTip(const Ref<FuBenDisplayInfo::sLeftTipsInfo>& info, const Ref<fbleftdisplyDB>& row);

    void start();
    Text text() const;
    void followLink() const;

    const Ref<FuBenDisplayInfo::sLeftTipsInfo> info;
    const Ref<fbleftdisplyDB> row;
    Callback<> ticked;

private:
    Text filled(Text text) const;

    Text words, time;  // `time` is the part of `words` that runs
    int32_t secondsLeft;
    CountdownSlot countdown{this};
};

class SiegeTipData : public Component {
public:
    void SetInfo(const Ref<SiegeTip>& tip);
    void GWGCLabel_Click();
    void GWGCButton_Click();  // opens a help or a function

    Ref<Label> Content;
    Ref<Node> Button, GxsdBtn, ZhiYinObj;

private:
    void showText();

    Ref<SiegeTip> tip;
};

// The list of things to do in a siege. The server adds, changes and removes single ones.
class SiegeTipsData : public Component {
public:
    void FreshGWGC(const Ref<FuBenDisplayInfo::VecLeftTipsInfo>& changes);
    void Clear();

    Ref<Grid> offSet;
    Ref<SiegeTipData> DespObj;

private:
    std::map<int32_t, Ref<SiegeTip>> tips;  // by key, which is also their order
};
