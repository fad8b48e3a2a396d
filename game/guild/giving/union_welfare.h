#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

// The ways to what a guild offers its members: gifts and presents on one page, common deeds on the
// other.
class UnionWealActivityData : public CustomBehavior {
public:
    void Requestor(const Ref<FullShieldWindowMsg>& menu) override;  // chooses the page
    void Donate_Click();
    void Pray_Click();
    void Skill_Click();  // the turntable
    void Shop_Click();
    void HongBao_Click();  // red packets
    void Task_Click();
    void Tree_Click();
    void Hunt_Click();
    void War_Click();
    Text GetNpcName() const;  // who looks after the guild, as the list of activities calls him

    Ref<Node> wealObj, activyObj;
    List<Ref<Label>> wealDescLabels;  // of prayer, turntable, shop and red packets
    List<Ref<Node>> RedPoint;         // of the prayer, and of the red packets

protected:
    void onCreate() override;

private:
    void FRESH_RED_POINT();
};
