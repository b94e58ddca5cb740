/*
 * Tracks the level and the unlock state of each skill group and sends upgrade requests. At login
 * the groups are built from the table, then the server's levels are laid over them, and last the
 * unlock flags are computed; each step needs the one before. An upgrade is checked locally, but
 * the level changes only when the server confirms it, after which a UI message is posted. Callers
 * receive shared pointers to the groups, so they see such changes without asking again.
 */
#include "player/SkillUpgradeDataMgr.h"

#include <algorithm>

#include "audio/AudioMgr.h"
#include "audio/AudioPath.h"
#include "foundation/LogUtils.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Equipment.h"
#include "net_messages/Login.h"
#include "net_messages/Stage.h"
#include "player/BagDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/Requests.h"
#include "player/SkinDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/GameDataMgr.h"
#include "tables/growth/Prices.h"
#include "texts/Growth.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UITipsQueueMgr.h"
#include "ui_framework/messages/Growth.h"

using MobaResDBMeta::SkillUnLockConditionType;
using SkillRow = ResSkillUpgradeDescExport;

void SkillUpgradeDataMgr::OnCreate() {
    NetMgr::Instance()
        ->GetNetRecvLogicMsgHandler()
        ->AddListener<&SkillUpgradeDataMgr::OnS2cSkillUpResp>(this);
}

void SkillUpgradeDataMgr::OnInit(const proto::S2cLoginRsp& rsp) {
    OnInitAllSkillGroupInfos(*rsp.Data);
}

/// The first row of a group has its initial level and its unlock condition.
void SkillUpgradeDataMgr::OnInitAllSkillGroupInfos(const proto::PlayerData& data) {
    // Every login builds new group objects, so pointers from before it no longer receive updates.
    m_SkillGroupUpgradeDataDic.Clear();
    for (const SkillRow* row : GameDataMgr::Instance()->GetGameDataList<SkillRow>()) {
        // Which row counts as the first depends on the order of the table: its level becomes the
        // starting level even if a lower one follows. With rows for levels 1, 2 and 3 in this
        // order, a group starts at 1 with a maximum of 3.
        if (!m_SkillGroupUpgradeDataDic.ContainsKey(row->iSkillGroupID()))
            m_SkillGroupUpgradeDataDic.Add(
                row->iSkillGroupID(),
                std::make_shared<SkillGroupUpgradeData>(SkillGroupUpgradeData{
                    .skillType = SystemSkillType{row->iSkillType()},
                    .skillGroupID = row->iSkillGroupID(),
                    .curSkillLevel = row->iSkillLevel(),
                    .curSkillUnLockType = SkillUnLockConditionType{row->chUnLockConditionType()},
                    .curSkillUnLockParam = row->iUnLockConditionParam(),
                    .maxSkillLevel = row->iSkillLevel(),
                    .curSkillUpgradeDesc = row,
                    .allSkillUpgradeDescs = {}}));
        SkillGroupUpgradeData& group = *m_SkillGroupUpgradeDataDic[row->iSkillGroupID()];
        group.maxSkillLevel = std::max(group.maxSkillLevel, row->iSkillLevel());
        group.allSkillUpgradeDescs.push_back(row);
    }
    // Groups that the server knows but the table lacks are skipped here, which avoids an error
    // message for each in UpGradeSkillGroup.
    for (const proto::SkillUpInfo& skill : data.skills_up_info)
        if (m_SkillGroupUpgradeDataDic.ContainsKey(skill.skill_group_id))
            UpGradeSkillGroup(skill.skill_group_id, skill.level);
    // No tips here: all flags start out locked, so every skill unlocked long ago would otherwise
    // be announced again at login.
    UpdateUnLockSkills(false);
}

// --- queries ---

SkillUpgradeDataMgr::SkillGroup SkillUpgradeDataMgr::GetSkillGroupUpgradeByGroupId(
    int groupId) const {
    const SkillGroup* group = m_SkillGroupUpgradeDataDic.Find(groupId);
    return group ? *group : nullptr;
}

// Appends to `list` without clearing it, so the caller decides whether to start with an empty one.
void SkillUpgradeDataMgr::GetSkillGroupUpgrades(SystemSkillType skillType,
                                                std::vector<SkillGroup>& list) const {
    for (auto [id, group] : m_SkillGroupUpgradeDataDic)
        if (group->skillType == skillType) list.push_back(group);
}

const SkillRow* SkillUpgradeDataMgr::GetSkillGroupUpgradeDesc(int groupId, int lv) const {
    const SkillGroup group = GetSkillGroupUpgradeByGroupId(groupId);
    if (!group) return nullptr;
    const auto& rows = group->allSkillUpgradeDescs;
    const auto found = std::ranges::find(rows, lv, &SkillRow::iSkillLevel);
    return found == rows.end() ? nullptr : *found;
}

// Reads the table directly instead of the groups, so it also works before OnInit. An unknown group
// gives 0.
int SkillUpgradeDataMgr::GetMaxSkillLvByGroup(int skillGroupId) {
    int maxLevel = 0;
    for (const SkillRow* row : GameDataMgr::Instance()->GetGameDataList<SkillRow>())
        if (row->iSkillGroupID() == skillGroupId) maxLevel = std::max(maxLevel, row->iSkillLevel());
    return maxLevel;
}

// --- unlocking ---

void SkillUpgradeDataMgr::UpdateUnLockSkills(bool bTips) {
    // Every unlock type other than PLAYERLEVEL_UNLOCK is measured against the wall level. The
    // flags are not updated by themselves: this has to be called again after either level has
    // changed.
    const int wallLevel = PlayerDataMgr::GetDataMgr<SkinDataMgr>()->GetWallLv();
    for (auto [id, group] : m_SkillGroupUpgradeDataDic) {
        const bool needsPlayerLevel =
            group->curSkillUnLockType == SkillUnLockConditionType::PLAYERLEVEL_UNLOCK;
        const int level = needsPlayerLevel ? UIMainContext::playerLevel : wallLevel;
        // exchange stores the new flag and returns the old one, so a tip appears only at the
        // moment of unlocking. With a required player level of 10, going from 9 to 10 queues a
        // tip, and the call at level 11 does not.
        const bool wasUnlocked = std::exchange(group->bUnLock, level >= group->curSkillUnLockParam);
        if (bTips && needsPlayerLevel && !wasUnlocked && group->bUnLock) PlaySkillUpTips(*group);
    }
}

void SkillUpgradeDataMgr::PlaySkillUpTips(const SkillGroupUpgradeData& data) const {
    TipsParam tips{.tipsType = TipsType::TIPS_UNLOCK, .tipsPath = "UIUnlock"};
    tips.unLockSystemParam.unlockType = UnlockType::SKILL;
    tips.unLockSystemParam.skillGroupID = data.skillGroupID;
    UIManager::Instance()->GetUITipsQueueMgr()->Enqueue(std::move(tips));
}

// --- upgrading ---

bool SkillUpgradeDataMgr::OnClickSkillUp(int skillGroup) {
    const SkillGroup group = GetSkillGroupUpgradeByGroupId(skillGroup);
    if (!group) return false;
    const auto refuse = [](const auto& text) {
        UICommonTips::Show(text);
        return false;
    };
    // The order decides which reason the player sees: a skill at its highest level is reported as
    // such before its price is looked at.
    if (group->curSkillLevel >= group->maxSkillLevel) return refuse(Texts::IsAtItsHighest);
    if (!group->bUnLock) return refuse(Texts::SkillIsLocked);
    // The row of the current level holds the price of the step to the next one.
    const std::string missing = PlayerDataMgr::GetDataMgr<BagDataMgr>()->GetMissingItemName(
        PricesOf(*group->curSkillUpgradeDesc));
    if (!missing.empty())
        return refuse(UIManager::Instance()->GetLanguageByKey(Texts::TooFewOfIt, missing));
    // The result true means that the local checks passed, not that the skill has been upgraded;
    // that is up to OnS2cSkillUpResp.
    OnC2sSkillUpReq(skillGroup);
    return true;
}

void SkillUpgradeDataMgr::OnC2sSkillUpReq(int skillGroup) {
    proto::C2sZelvoSkillUpReq request;
    request.level_group_id = skillGroup;
    Requests::Send(request);
}

void SkillUpgradeDataMgr::OnS2cSkillUpResp(const proto::S2cSkillUpResp& rsp) {
    if (!Requests::CheckReplyWithReasonText<proto::C2sZelvoSkillUpReq>(rsp)) return;
    AudioMgr::Ins()->PlayAudio(AudioPath::EquipLevelUp, AudioMgr::AudioType::AUDIO_EFFECT);
    // The level is stored before the message is posted, so that its receivers already read the new
    // one.
    UpGradeSkillGroup(rsp.skill_group_id, rsp.level);
    UIManager::PostMessage(UIMsgIDDef::ON_UPGRADE_SKILLGROUP, rsp.skill_group_id);
}

void SkillUpgradeDataMgr::UpGradeSkillGroup(int skillGroupId, int skillLv) {
    const SkillGroup group = GetSkillGroupUpgradeByGroupId(skillGroupId);
    if (!group)
        return LogUtils::LogError("UpGradeSkillGroup.groupData is null skillGroupId:{0}",
                                  skillGroupId);
    // The level is taken over even when the table has no row for it. The previous row then stays
    // in place, so curSkillUpgradeDesc does not become null, which the price checks rely on when
    // they dereference it.
    group->curSkillLevel = skillLv;
    if (const SkillRow* row = GetSkillGroupUpgradeDesc(skillGroupId, skillLv))
        group->curSkillUpgradeDesc = row;
}

// Applies the same three conditions as OnClickSkillUp, but without telling the player anything.
// Keep the two in step, or a skill could be marked as upgradable and then be refused on a click.
bool SkillUpgradeDataMgr::IsCanSkillUpgrade(const SkillGroupUpgradeData& data) const {
    return data.bUnLock && data.curSkillLevel < data.maxSkillLevel &&
           PlayerDataMgr::GetDataMgr<BagDataMgr>()->CanPay(PricesOf(*data.curSkillUpgradeDesc));
}

bool SkillUpgradeDataMgr::IsCanSkillUpgrade(SystemSkillType skillType) const {
    // One upgradable group of the type is enough, and the search stops there.
    for (auto [id, group] : m_SkillGroupUpgradeDataDic)
        if (group->skillType == skillType && IsCanSkillUpgrade(*group)) return true;
    return false;
}
