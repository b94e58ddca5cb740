/*
 * Holds the names as constant arrays, one entry for each value from 0, and wraps each array in a
 * Names that points to it. A value is looked up by position alone, so an array must keep the order
 * of its enumeration; NamesUpTo() checks at compile time that the counts agree but cannot notice
 * two swapped entries. A new value therefore needs its name at the same position.
 */
#include "tables/growth/GenKeywordStr.h"

#include "tables/battle/Attributes.h"
#include "tables/battle/SkillTypes.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Equipment.h"

namespace {

using namespace MobaResDBMeta;

/// The build fails unless there is one name for each value up to `last`.
template <auto last, size_t count>
constexpr GenKeywordStr::Names NamesUpTo(const std::string_view (&names)[count]) {
    // Values start at 0, hence the 1: QUALITY_COLOUR is 6, and seven names pass. A gap between the
    // values needs a placeholder name.
    static_assert(count == static_cast<size_t>(last) + 1);
    // Names keeps a span and no copy, so `names` must have static storage, as the arrays below do.
    return GenKeywordStr::Names(names);
}

constexpr std::string_view kCommonQualityType[] = {
    " 白", " 绿", " 蓝", " 紫", " 橙", " 红", " 彩",
};

constexpr std::string_view kEquipType[] = {
    " 头盔", " 胸甲", " 鞋子", " 项链", " 戒指", " 武器", " 全部",
};

// The elements are not in one order throughout: 17 is ice resistance and 18 lightning resistance,
// but 22 is the lightning bonus and 23 the ice bonus. The first and last entries name the bounds.
constexpr std::string_view kResAttrType[] = {
    "属性最小值",
    "护甲穿透",
    "护甲穿透率(万分比)",
    "冷却缩减(万分比)",
    "闪避值(万分比)",
    "视野半径",
    "警戒半径",
    "碰撞体积",
    "物理伤害减免数值",
    "生命值(计算后)",
    "最大生命值",
    "攻击",
    "护甲值",
    "攻击速度(1万代表1s)",
    "暴击率(万分比)",
    "暴击伤害率(万分比)",
    "火元素抗性",
    "冰元素抗性",
    "雷元素抗性",
    "光元素抗性",
    "混沌元素抗性",
    "火元素伤害加成",
    "雷元素伤害加成",
    "冰元素伤害加成",
    "光元素伤害加成",
    "混沌元素伤害加成",
    "精英增伤",
    "首领增伤",
    "全域增伤",
    "技能范围",
    "移动速度(1万代表1M)",
    "xx技能伤害加成",
    "负面效果加成系数(万分比)",
    "全元素伤害加成",
    "物理易伤率",
    "回复血量减免系数",
    "技能弹道与行进速度加成",
    "穿透加成",
    "负面效果时间加成",
    "暗系技能忽略目标抗性概率",
    "电系技能CD减少",
    "冰系技能CD减少",
    "火系技能暴击率",
    "火系技能暴击伤害加成",
    "免疫冻结",
    "免疫眩晕",
    "免疫禁锢",
    "免疫燃烧",
    "免疫击退",
    "免疫地面伤害",
    "免疫光系伤害",
    "免疫火系伤害",
    "免疫冰系伤害",
    "免疫电系伤害",
    "免疫暗系伤害",
    "击退效果加成",
    "禁锢时间加成",
    "冻结时间加成",
    "弹道伤害加成",
    "穿透阻挡",
    "燃烧时间加成",
    "引力效果加成",
    "伤害减免率(万分比)",
    "爆炸伤害加成(万分比)",
    "爆炸范围加成(万分比)",
    "首次命中暴击",
    "暗系技能低血斩杀",
    "敌方移速加成",
    "敌方伤害加成",
    "全元素抗性",
    "光系暴击率",
    "弹道闪避值",
    "光系技能暴击伤害加成",
    "暗系技能暴击伤害加成",
    "电系技能暴击伤害加成",
    "冰系技能暴击伤害加成",
    "最大值",
};

// Reads row by row, four names to a line: the first name of the fourth line has index 12.
constexpr std::string_view kResSkillAttrType[] = {
    " 属性最小值",       " 弹道额外数量",   " 散射弹道额外数量",   " 伤害加成",
    " 散射伤害加成",     " 穿透",           " 散射穿透",           " 眩晕时间",
    " 子弹速度加成",     " 子弹额外数量",   " 散射子弹额外数量",   " 散射子弹爆炸伤害",
    " 散射子弹爆炸范围", " 子弹爆炸伤害",   " 子弹爆炸范围",       " 技能属性_技能冷却",
    " 技能持续时间",     " 反弹数量",       " 引力大小",           " 对眩晕怪物加成",
    " 击退效果加成",     " 体积加成",       " 减速效果加成",       " 对燃烧怪物加成",
    " 对麻痹怪物加成",   " 对冻结怪物加成", " 冻结时间加成",       " 眩晕时间加成",
    " 禁锢时间加成",     " 减速时间加成",   " 燃烧时间加成",       " 击退时间加成",
    " 弹射路径伤害",     " 弹射次数",       " 技能属性类型最大值",
};

constexpr std::string_view kSkillAttrShowType[] = {
    " 技能属性展示最小值", " 伤害",     " 穿透",     " 冷却",
    " 范围伤害",           " 伤害范围", " 持续时间", " 伤害频率",
    " 技能属性展示最大值",
};

// No leading spaces here or in kResAttrType, unlike in the other arrays.
constexpr std::string_view kSkillDescType[] = {
    "技能标签类型_无",
    "寒冰箭",
    "火球术",
    "光箭",
    "闪电回旋",
    "暗影冲击",
    "冰球术",
    "光雨",
    "黑洞",
    "离子激光",
    "闪电弹射",
    "陨石",
    "雪人",
    "冰爆",
    "爆燃",
    "腐蚀之地",
    "雷云",
    "制裁之剑",
    "技能标签类型_最大",
};

}  // namespace

// Constant initialisation sets these before any code runs, so the initialisers of other globals
// can already use them.
constinit const GenKeywordStr::Names GenKeywordStr::CommonQualityTypeStr =
    NamesUpTo<CommonQualityType::QUALITY_COLOUR>(kCommonQualityType);
constinit const GenKeywordStr::Names GenKeywordStr::EquipTypeStr =
    NamesUpTo<EquipType::EQUIPTYPE_MAX>(kEquipType);
constinit const GenKeywordStr::Names GenKeywordStr::ResAttrTypeStr =
    NamesUpTo<ResAttrType::EN_ATTR_MAX>(kResAttrType);
constinit const GenKeywordStr::Names GenKeywordStr::ResSkillAttrTypeStr =
    NamesUpTo<ResSkillAttrType::EN_SKILLATTR_MAX>(kResSkillAttrType);
constinit const GenKeywordStr::Names GenKeywordStr::SkillAttrShowTypeStr =
    NamesUpTo<SkillAttrShowType::SKILLATTR_MAX>(kSkillAttrShowType);
constinit const GenKeywordStr::Names GenKeywordStr::SkillDescTypeStr =
    NamesUpTo<SkillDescType::SKILL_DESCATTRTYPE_MAX>(kSkillDescType);
