#include "sandbox/economy/vip_server.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "messages/Vipwindow.h"
#include "sandbox/actors/character_server.h"
#include "tables/RechargeGradeDB.h"
#include "tables/rechargewindowDB.h"
#include "tables/vip_levelDB.h"
#include "tables/vipuiDB.h"

namespace sandbox {

static int32_t gradeReached(int32_t experience)
{
    int32_t grade = 0;
    while (const Ref<vipuiDB> next = JsonDB::vipuiDBDict.get(100 * (grade + 1))) {
        if (next->_need_diamond > experience)
            break;
        ++grade;
    }
    return grade;
}

void VipServer::onOpen()
{
    answer("vip", 100, &VipServer::tell);
}

void VipServer::onPayment(Session& session, int32_t grade)
{
    const int32_t ratio = BQUtil::ParseInt(Global::GetGlobalConfig("RECHARGE_PROPORTION"));
    gainExperience(session, JsonDB::Get_RechargeGradeDB(grade)->_rechargePrice * ratio);
    if (const Ref<rechargewindowDB> row = JsonDB::rechargewindowDBDict.get(grade);
        row && row->_activate_vip_lvl > 0)
        session.role->state<Vip>().days[row->_activate_vip_lvl] = -1;
    tell(session);
}

void VipServer::gainExperience(Session& session, int32_t amount)
{
    int32_t& experience = session.role->state<Vip>().experience;
    int32_t& grade = session.role->state<Character>().vipLevel;
    experience += amount;
    if (const int32_t reached = gradeReached(experience); reached > grade) {
        grade = reached;
        session.reply(Id::cNotifyVipChange, grade, grade);
    }
}

void VipServer::tell(Session& session)
{
    const Vip& vip = session.role->state<Vip>();
    const auto info = make<Vipwindow::s_c_vip_level_info_res>();
    info->commonInfo = make<Vipwindow::VipGradeInfo>();
    info->commonInfo->nGrade = session.role->state<Character>().vipLevel;
    info->commonInfo->nVipExp = vip.experience;
    for (const auto& [kind, row, _] : JsonDB::vip_levelDBDict) {
        const auto level = make<Vipwindow::VipLevelInfo>();
        level->nType = Vipwindow::VipLevelType(kind);
        level->nRemainDay = vip.days.contains(kind) ? vip.days.at(kind) : 0;
        info->levelList.add(level);
    }
    session.replyToWindow(13, 1, info);
}

}
