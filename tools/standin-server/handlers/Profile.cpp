/*
 * Lets a player change their name, pick an icon or icon frame that they own, and clear the marks
 * of unseen ones. The handlers write the accepted values to the player's data and echo them in the
 * reply. A check that fails throws Refusal before the new value is stored. CheckName is declared
 * in the header, so that other code can hold names to the same rules.
 */
#include "standin-server/handlers/Profile.h"

#include <algorithm>
#include <string_view>
#include <utility>

#include "engine_core/Utf8.h"
#include "net_messages/Account.h"
#include "net_messages/Heroes.h"
#include "standin-server/ElapsedTime.h"
#include "standin-server/RequestHandler.h"
#include "standin-server/Server.h"

namespace standin {

using namespace proto::client;
using namespace proto::server;

namespace {

/// True for characters that show nothing. Names of these alone would be invisible. Chinese
/// keyboards type the wide blank, U+3000; others can be pasted.
bool IsBlank(char32_t character) {
    // Both ends belong to a range, so a single character is a range with equal ends. The first
    // range covers the control characters and the plain space.
    constexpr std::pair<char32_t, char32_t> kRanges[] = {
        {0, ' '},         {0x7f, 0xa0},     {0xad, 0xad},     {0x115f, 0x1160},
        {0x2000, 0x200f}, {0x2028, 0x202f}, {0x205f, 0x206f}, {0x2800, 0x2800},
        {0x3000, 0x3000}, {0x3164, 0x3164}, {0xfeff, 0xfeff}, {0xffa0, 0xffa0}};
    return std::ranges::any_of(kRanges, [character](const auto& range) {
        return range.first <= character && character <= range.second;
    });
}

bool HasBlank(std::string_view name) {
    // The loop has no step of its own: NextCharacter has to move `at` past the character that it
    // reads, or the loop would not end.
    for (size_t at = 0; at < name.size();)
        if (IsBlank(engine::NextCharacter(name, at))) return true;
    return false;
}

/// Refuses what the player does not own.
void Select(int32_t& current, const std::vector<int32_t>& owned, int32_t selected) {
    if (!std::ranges::count(owned, selected)) throw Refusal("ErrNotOpen");
    current = selected;
}

}  // namespace

void CheckName(const Player& player, const std::string& name) {
    constexpr size_t kMaxBytes = 14 * 4;  // characters in the input field, times bytes of each
    if (name.empty() || HasBlank(name)) throw Refusal("ErrIncludeSpace");
    // size() counts bytes, so 14 characters of four bytes, 56 in all, just fit.
    if (name.size() > kMaxBytes) throw Refusal("ErrNameBlackword");
    if (player.server.accounts.IsNameTaken(name)) throw Refusal("ErrNameConflict");
}

std::span<const RequestHandler> ProfileHandlers() {
    static const RequestHandler handlers[] = {
        [](Player& player, const C2sRenameReq& request, S2cRenameRsp& reply) {
            const int32_t now = Now();
            // renameTime is the moment from which the next rename is allowed, not the time of the
            // last one.
            if (player.serverData.renameTime > now) throw Refusal("ErrNoTriesLeft");
            CheckName(player, request.Name);
            player.data.name = reply.Name = request.Name;
            player.serverData.renameTime = now + ServerData::kRenameCooldown;
        },
        [](Player& player, const C2sUseIconReq& request, S2cUseIconRsp& reply) {
            proto::Icons& icons = player.data.icons.Mutable();
            Select(icons.cur_icon, icons.all_icons, request.select_icon);
            reply.select_icon = request.select_icon;
        },
        [](Player& player, const C2sUseIconEdgeReq& request, S2cUseIconEdgeRsp& reply) {
            proto::IconEdge& frames = player.data.icon_edge.Mutable();
            Select(frames.cur_edge, frames.all_edge, request.select_edge);
            reply.select_edge = request.select_edge;
        },
        [](Player& player, const C2sViewIconAndEdgeReq& request, S2cViewIconAndEdgeRsp& reply) {
            // A non-zero type means icon frames, zero means icons. Erasing an id that is not
            // listed changes nothing, and the reply is the same.
            auto& unseen = request.res_type ? player.data.icon_edge.Mutable().un_views
                                            : player.data.icons.Mutable().un_views;
            std::erase(unseen, request.res_id);
            reply.res_type = request.res_type;
            reply.res_id = request.res_id;
        },
    };
    return handlers;
}

}  // namespace standin
