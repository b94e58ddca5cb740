#include "standin-server/Server.h"

#include <poll.h>
#include <sys/socket.h>

#include <algorithm>
#include <random>

#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "net/link/ClientSocket.h"
#include "standin-server/Answers.h"
#include "standin-server/Belongings.h"
#include "standin-server/PassingTime.h"

namespace standin {
namespace {

/// What no field of a message begins with.
constexpr char kNoField = 7;
/// Who reads nothing for so long is not there any more.
constexpr size_t kMostUnsent = 1 << 20;

proto::CSPbMsgHead Babble() {
    constexpr int32_t kNoMessage = 9999;
    proto::CSPbMsgHead babble;
    babble.MsgID = kNoMessage;
    return babble;
}

std::string NewToken() {
    std::random_device random;
    std::string token;
    for (int i = 0; i < 4; ++i) token += std::to_string(random());
    return token;
}

}  // namespace

Server::Server(const std::string& file, int port) : accounts(file), m_Door(port) {
    if (!Port()) throw std::runtime_error("Port " + std::to_string(port) + " is taken");
}
Server::~Server() = default;

bool Server::HasRoom() const {
    constexpr size_t kMostPlayers = 900;  // the system gives a process 1024 files
    return m_Players.size() < kMostPlayers;
}

void Server::Wait(int milliseconds) const {
    constexpr int kBetweenFrames = 10;  // ms
    std::vector<pollfd> handles;
    if (HasRoom()) handles.push_back({m_Door.Handle(), POLLIN, 0});
    for (const auto& player : m_Players) handles.push_back({player->link->Handle(), POLLIN, 0});
    const bool isBusy = together.Battle() && together.Battle()->IsNeeded();
    poll(handles.data(), handles.size(), isBusy ? kBetweenFrames : milliseconds);
}

void Server::Step() {
    while (HasRoom()) {
        auto link = m_Door.Accept();
        if (!link) break;
        m_Players.push_back(std::make_unique<Player>(*this, std::move(link)));
    }
    for (const auto& player : m_Players) {
        player->link->Update();
        for (std::string_view packet; !(packet = player->link->GetPacket()).empty();)
            Answer(*player, packet);
        if (player->IsIn() && PassTime(*player)) {
            Save(*player);
            Send(*player, {});
        }
        if (player->link->UnsentBytes() > kMostUnsent) player->link->Shutdown();
    }
    for (Player* told : together.Step(m_Players)) Send(*told, {});
    std::erase_if(m_Players, [](const auto& player) {
        return player->link->GetState() != SocketState::StateConnected;
    });
}

void Server::Answer(Player& player, std::string_view packet) {
    proto::CSPbMsgHead head;
    if (!proto::Decode(packet, head)) return;
    const auto answers = Answers();
    const auto answer = std::find_if(answers.begin(), answers.end(), [&](const auto& known) {
        return known.Request().id == head.MsgID;
    });
    if (answer == answers.end()) {
        const proto::MessageInfo* info = proto::FindMessage(head.MsgID);
        return engine::Console::Warning("Nothing is known to answer to {0}",
                                        info ? info->name : std::to_string(head.MsgID));
    }
    const bool isToLogIn = head.MsgID == proto::C2sLoginReq::Info.id ||
                           head.MsgID == proto::C2sCreatePlayerReq::Info.id;
    if (!player.IsIn() && !isToLogIn) return;

    const Faults now = !faults.only || faults.only == head.MsgID ? faults : Faults();
    answer->Give(player, head.Data, now.refusal);
    if (player.IsIn()) Save(player);
    Send(player, now);
}

/// What cannot be written now is written with the next request.
void Server::Save(const Player& player) const {
    try {
        accounts.Save(player.data, player.notes);
    } catch (const std::runtime_error& error) {
        engine::Console::Error("{0}", error.what());
    }
}

void Server::LetIn(Player& player, proto::PlayerData data, proto::S2cLoginRsp& reply) {
    for (const auto& other : m_Players) {
        if (other.get() == &player || other->data.uuid != data.uuid) continue;
        other->data = {};
        other->Tell(proto::S2cKickNotify());
        Send(*other, {});
    }
    GiveBelongings(data, tables);
    player.data = data;
    player.notes = accounts.FindNotes(data.uuid);
    player.idleSince = engine::Clock::RealTime();
    PassTime(player);
    player.untold.clear();  // the reply tells it
    data = player.data;

    reply.playerID = data.uuid;
    reply.NickName = data.name;
    reply.InRoom = together.IsFighting(data.uuid);
    reply.ServerToken = m_Tokens[data.uuid].newest = NewToken();
    data.server_time = static_cast<int32_t>(engine::Clock::UnixTime());
    data.left_rename_cd = std::max(player.notes.renameTime - data.server_time, 0);
    reply.Data = std::move(data);
}

bool Server::TakeToken(int32_t id, const std::string& token) {
    const auto given = m_Tokens.find(id);
    if (given == m_Tokens.end()) return true;
    if (given->second.newest == token) given->second.used = token;
    return given->second.used == token;
}

void Server::Send(Player& player, const Faults& faults) {
    std::vector<proto::CSPbMsgHead> messages = std::exchange(player.untold, {});
    if (faults.stalls) return;
    if (faults.babbles) messages.insert(messages.begin(), Babble());

    std::string unframed, cut;
    for (proto::CSPbMsgHead& message : messages) {
        if (faults.damages) message.Data += kNoField;
        proto::Encode(message, unframed);
        if (!faults.cutAt) {
            player.link->Send(unframed);
            continue;
        }
        cut += static_cast<char>(unframed.size() >> 8);
        cut += static_cast<char>(unframed.size());
        cut += unframed;
    }
    if (!faults.cutAt) return;
    send(player.link->Handle(), cut.data(), std::min(*faults.cutAt, cut.size()), MSG_NOSIGNAL);
    player.link->Shutdown();
}

}  // namespace standin
