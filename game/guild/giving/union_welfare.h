#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

// Leads to what the guild offers its members. One page has gifts and presents, the other one what
// members do together.
class UnionWealActivityData : public CustomBehavior {
public:
    void Requestor(const Ref<FullShieldWindowMsg>& menu) override;  // chooses the page
    void Donate_Click();
    void Pray_Click();
    void Skill_Click();  // opens the turntable
    void Shop_Click();
    void HongBao_Click();  // opens the red packets
    void Task_Click();
    void Tree_Click();
    void Hunt_Click();
    void War_Click();
    Text GetNpcName() const;  // the guild's steward, as the table of activities calls him

    Ref<Node> wealObj, activyObj;
    List<Ref<Label>> wealDescLabels;  // about prayer, turntable, shop and red packets
    List<Ref<Node>> RedPoint;         // for the prayer and the red packets

protected:
    void onCreate() override;

private:
    void FRESH_RED_POINT();
};
