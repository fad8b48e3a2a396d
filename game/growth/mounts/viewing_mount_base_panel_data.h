#pragma once

#include "growth/mounts/mount_figure.h"

namespace InterMsg {
struct InterGhost;
}
class MountSheet;

// Another player's mount, with nothing to change.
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

// The page of another player's details that tells of his mount.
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
