#pragma once

#include "engine/names.h"

namespace InterMsg {

// A skill that the player has learnt.
struct InterSkill : Object {
    enum ESkillType { Active = 1, Buff = 2 };

    static constexpr int32_t SKILL_TYPE_YiBanGongJi = 100;
    static constexpr int32_t SKILL_TYPE_JiChuJianShu = 101;
    static constexpr int32_t SKILL_TYPE_GongShaJianShu = 102;
    static constexpr int32_t SKILL_TYPE_CiShaJianShu = 103;
    static constexpr int32_t SKILL_TYPE_BanYueWanDao = 104;
    static constexpr int32_t SKILL_TYPE_YeManChongZhuang = 105;
    static constexpr int32_t SKILL_TYPE_LieHuoJianFa = 106;
    static constexpr int32_t SKILL_TYPE_ZhuRiTuSha = 107;
    static constexpr int32_t SKILL_TYPE_HuoQiuShu = 401;
    static constexpr int32_t SKILL_TYPE_KangJuHuoHuan = 402;
    static constexpr int32_t SKILL_TYPE_YouHuoZhiGuang = 403;
    static constexpr int32_t SKILL_TYPE_DiYuHuo = 404;
    static constexpr int32_t SKILL_TYPE_LeiDianShu = 405;
    static constexpr int32_t SKILL_TYPE_ShunJianYiDong = 406;
    static constexpr int32_t SKILL_TYPE_DaHuoQiu = 407;
    static constexpr int32_t SKILL_TYPE_BaoLieHuoYan = 408;
    static constexpr int32_t SKILL_TYPE_HuoQiang = 409;
    static constexpr int32_t SKILL_TYPE_JiGuangDianYing = 410;
    static constexpr int32_t SKILL_TYPE_DiYuLeiGuang = 411;
    static constexpr int32_t SKILL_TYPE_MoFaDun = 412;
    static constexpr int32_t SKILL_TYPE_ShengYanShu = 413;
    static constexpr int32_t SKILL_TYPE_BingPaoXiao = 414;
    static constexpr int32_t SKILL_TYPE_ZhiYuShu = 501;
    static constexpr int32_t SKILL_TYPE_JinShenLiZhanFa = 502;
    static constexpr int32_t SKILL_TYPE_ShiDuShu = 503;
    static constexpr int32_t SKILL_TYPE_LingHunHuoFu = 504;
    static constexpr int32_t SKILL_TYPE_ZhaoHuanKuLou = 505;
    static constexpr int32_t SKILL_TYPE_YinShenShu = 506;
    static constexpr int32_t SKILL_TYPE_JiTiYinShenShu = 507;
    static constexpr int32_t SKILL_TYPE_YouLingDun = 508;
    static constexpr int32_t SKILL_TYPE_ShenShengZhanJiaShu = 509;
    static constexpr int32_t SKILL_TYPE_XinLingQiShi = 510;
    static constexpr int32_t SKILL_TYPE_KunMoZhou = 511;
    static constexpr int32_t SKILL_TYPE_QunTiZhiLiao = 512;
    static constexpr int32_t SKILL_TYPE_ZhaoHuanShenShou = 513;
    static constexpr int32_t SKILL_TYPE_QunTiGuDuShu = 514;
    static constexpr int32_t SKILL_TYPE_LeiGuangHuoYu = 900;
    static constexpr int32_t SKILL_TYPE_KaiTianPiDi = 901;
    static constexpr int32_t SKILL_TYPE_XuanBingChuanCi = 902;
    static constexpr int32_t SKILL_TYPE_MonArrow = 601;
    static constexpr int32_t SKILL_TYPE_LevelUp = 602;
    static constexpr int32_t SKILL_TYPE_LaunchedMount = 10000;

    int32_t mTypeID = 0;
    int32_t mLevel = 0;  // 0 until the skill is learnt
    int32_t mExp = 0;

    // These say how a skill is played when an object uses it: as a plain attack, or as one that the
    // server has triggered. All other skills are cast.
    static bool IsAttack(int32_t skill_type);  // game/combat/skills/skill_util.cpp
    static bool IsServerTrigger(int32_t skill_type);
};

struct InterSkillDef : Object {
    int32_t skill_id = 0, L1_train = 0, L1_need = 0, L2_train = 0, L2_need = 0, L3_train = 0,
            L3_need = 0, spell_def = 0, spell = 0;
};

// A buff, a debuff or a timed state of an object. It stays in the object's dictionary when it ends.
struct InterStatus : Object {
    int32_t secondsLeft() const;  // by the clock, even if no icon counts them down

    int32_t id = 0;
    int32_t dura = 0;         // seconds that the server last told; below 1 the status has ended
    int32_t nowDura = -1;     // seconds left, which the status's icon counts down
    List<int64_t> paramList;  // the numbers in its description
    int32_t passive = 0;      // 1 if it has no count-down
    int32_t from_type = 0, from_id = 0;
    Text from_name;
    double toldAt = 0;  // the real time when the server told `dura`
};

}
