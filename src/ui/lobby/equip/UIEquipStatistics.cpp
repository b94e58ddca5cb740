/*
 * Sums the effects of the gems in the current set and shows one line of text for each kind. OnShow
 * collects the lines anew each time, so nothing is cached between openings; the cells only receive
 * finished text.
 */
#include "ui/lobby/equip/UIEquipStatistics.h"

#include <array>

#include "base/TMap.h"
#include "engine_core/Format.h"
#include "engine_core/Parse.h"
#include "player/EquipDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "tables/RowOf.h"
#include "tables/growth/Equipment.h"
#include "tables/growth/Gems.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"

namespace {

// The text is a format pattern taken from the table, and the numbers are the running sums that
// fill it.
struct Effect {
    std::string text;
    std::array<float, 3> numbers{};
};

/// Adds up the effects of all gems, in the order of the pieces.
std::vector<std::string> EffectsOfCurrentSet() {
    const EquipDataMgr& equip = *PlayerDataMgr::GetDataMgr<EquipDataMgr>();
    std::vector<std::pair<int, Effect>> effects;  // by kind
    // EQUIPTYPE_MAX is the end of the range here and not a piece.
    for (int type = 0; type < static_cast<int>(MobaResDBMeta::EquipType::EQUIPTYPE_MAX); ++type) {
        const auto* piece = equip.GetEquipedData(equip.GetCurEquipCaseType(),
                                                 static_cast<MobaResDBMeta::EquipType>(type));
        if (!piece) continue;
        for (const auto& gem : piece->mosaicGemArr) {
            // An empty slot holds a null gem and is skipped, like an effect without a row.
            const auto* row = gem ? RowOf<ResGemRandomGroupDescExport>(gem->effectID) : nullptr;
            if (!row) continue;
            auto same =
                std::ranges::find(effects, row->iDescGroupID(), &std::pair<int, Effect>::first);
            // A new kind starts with zeros, and the loop below then adds its first gem like any
            // other. Insertion may move the vector's storage, so the iterator has to be taken from
            // its result.
            if (same == effects.end())
                same = effects.insert(effects.end(), {row->iDescGroupID(), {row->GetDesc(), {}}});
            // Gems of one kind with first parameters 3 and 5 end up as a single line with 8. A
            // parameter that is not a number counts as 0.
            for (size_t i = 0; i < same->second.numbers.size(); ++i)
                same->second.numbers[i] +=
                    engine::ParseFloat(row->GetDescParam(static_cast<int>(i))->GetValue())
                        .value_or(0);
        }
    }
    std::vector<std::string> texts;
    for (const auto& [kind, effect] : effects)
        texts.push_back(
            engine::Format(effect.text, effect.numbers[0], effect.numbers[1], effect.numbers[2]));
    return texts;
}

}  // namespace

void UIEquipStatistics::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_BtnQuit, "m_BtnQuit", [this] { Close(); });
    ui(m_TransItemsParent, "Scroll View/Viewport/m_TransItemsParent");
    ui(m_GoEmpty, "m_GoEmpty");
}

void UIEquipStatistics::OnShow() {
    const std::vector<std::string> effects = EffectsOfCurrentSet();
    ShowEntries(
        m_TransItemsParent, nullptr, m_UIEquipStatisticsItems, effects,
        [](UIEquipStatisticsItem& line, const std::string& effect) { line.OnShow(effect); });
    EngineUtils::SetActive(m_GoEmpty, effects.empty());
}
