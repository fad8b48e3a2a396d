#pragma once

#include "growth/mounts/mount_figure.h"

namespace InterMsg {
struct InterGhost;
}
class MountSheet;

// The mount of another player. Nothing can be changed on it.
class PubViweingMountShowData : public MountFigure {
public:
    void Init(const Ref<PubMountShowParam>& param);
    void SetData(const Ref<InterMsg::InterGhost>& owner);
    void show(const Mount::S_C_MountData& mount);

protected:
    Value suitsOf() const override;

private:
    Ref<InterMsg::InterGhost> mIg;
};

// The page about another player's mount, among the details of that player.
class ViewingMountBasePanelData : public BQBaseData {
public:
    Ref<MountSheet> sheet;

protected:
    void onCreate() override;
    void onEnable() override;
    void onStart() override;

private:
    void UpdateOther(const Ref<Mount::S_C_MountData>& mount);

    Ref<PubViweingMountShowData> mountShow;
};
