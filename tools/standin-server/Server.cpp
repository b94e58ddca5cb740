#include "standin-server/Server.h"

#include <poll.h>
#include <sys/socket.h>

#include <algorithm>
#include <random>

#include "engine_core/Clock.h"
#include "engine_core/Console.h"
#include "net_link/ClientSocket.h"
#include "net_messages/Items.h"
#include "standin-server/ElapsedTime.h"
#include "standin-server/Gems.h"
#include "standin-server/RequestHandlers.h"
#include "standin-server/StartingItems.h"
#include "standin-server/handlers/Ranks.h"

namespace standin {
namespace {

/// A byte that begins no field of a message.
constexpr char kNoField = 7;
/// Clients with so many unread bytes are considered gone.
constexpr size_t kMaxUnsent = 1 << 20;

proto::CSPbMsgHead MakeUnknownMessage() {
    constexpr int32_t kUnknownMessage = 9999;
    proto::CSPbMsgHead message;
    message.MsgID = kUnknownMessage;
    return message;
}

/// Older bags may be larger than a packet. Sends the rest after the reply.
void SplitGems(Player& player, std::vector<proto::ItemData>& gems) {
    if (gems.size() <= kMaxGems) return;
    // Gear refers to those in use. clang 14 cannot compile std::ranges::stable_partition().
    std::stable_partition(gems.begin(), gems.end(), std::not_fn(&IsUnused));
    while (gems.size() > kMaxGems) {
        const size_t first = std::max<size_t>(kMaxGems, gems.size() - kMaxGems);
        proto::S2cSyncItemsData rest;
        rest.hide = true;
        rest.items.assign(gems.begin() + static_cast<ptrdiff_t>(first), gems.end());
        gems.resize(first);
        player.SendAfterReply(rest);
    }
}

}  // namespace

std::string NewToken() {
    std::random_device random;
    std::string token;
    for (int i = 0; i < 4; ++i) token += std::to_string(random());
    return token;
}

Server::Server(const std::string& file, int port) : accounts(file), m_Listener(port) {
    if (!Port()) throw std::runtime_error("Port " + std::to_string(port) + " is taken");
}
Server::~Server() = default;

bool Server::HasRoom() const {
    constexpr size_t kMaxPlayers = 900;  // the system gives a process 1024 files
    return m_Players.size() < kMaxPlayers;
}

void Server::Wait(int milliseconds) const {
    constexpr int kFrameInterval = 10;  // ms
    std::vector<pollfd> handles;
    if (HasRoom()) handles.push_back({m_Listener.Handle(), POLLIN, 0});
    for (const auto& player : m_Players) handles.push_back({player->link->Handle(), POLLIN, 0});
    const bool isBusy = matchmaker.Battle() && matchmaker.Battle()->IsNeeded();
    poll(handles.data(), handles.size(), isBusy ? kFrameInterval : milliseconds);
}

void Server::AcceptConnections() {
    // When full, drops connections that have not logged in.
    if (!HasRoom())
        std::erase_if(m_Players, [](const auto& player) { return !player->IsLoggedIn(); });
    while (HasRoom()) {
        auto link = m_Listener.Accept();
        if (!link) break;
        m_Players.push_back(std::make_unique<Player>(*this, std::move(link)));
    }
}

void Server::Step() {
    AcceptConnections();
    std::vector<Task> tasks;
    for (const auto& player : m_Players)
        std::ranges::move(TasksOf(*player), std::back_inserter(tasks));
    DoAll(tasks);
    for (Player* notified : matchmaker.Step(m_Players)) QueueMessages(*notified);
    SendOutbox();
    std::erase_if(m_Players, [](const auto& player) {
        return player->link->UnsentBytes() > kMaxUnsent ||
               player->link->GetState() != SocketState::StateConnected;
    });
}

std::vector<Server::Task> Server::TasksOf(Player& player) const {
    std::vector<proto::CSPbMsgHead> requests = std::exchange(player.waitingRequests, {});
    player.link->Update();
    for (std::string_view packet; !(packet = player.link->GetPacket()).empty();)
        if (proto::CSPbMsgHead request; proto::Decode(packet, request))
            requests.push_back(std::move(request));

    std::vector<Task> tasks;
    for (proto::CSPbMsgHead& request : requests) {
        const int32_t id = request.MsgID;
        const auto& handlers = RequestHandlers();
        const auto handler = std::ranges::find(
            handlers, id, [](const RequestHandler& candidate) { return candidate.Request().id; });
        if (handler == handlers.end()) {
            const proto::MessageInfo* info = proto::FindMessage(id);
            engine::Console::Warning("No handler is implemented for {0}",
                                     info ? info->name : std::to_string(id));
            continue;
        }
        tasks.push_back({&player, &*handler, std::move(request)});
    }
    // Time has an effect once a second, and after requests.
    if (std::exchange(player.lastUpdateTime, Now()) != Now() || !tasks.empty())
        tasks.push_back({&player});
    return tasks;
}

/// Refuses requests that cannot be saved; those whose reply has no field for a refusal wait for the
/// next step. While one waits, the player's other requests are refused: beginning a new stage, for
/// example, would tell the client that the end of the last one has arrived.
void Server::DoAll(std::span<const Task> tasks) {
    if (tasks.empty()) return;
    if (DoInOneTransaction(tasks)) return m_SaveError.clear();
    for (const Task& task : tasks) {
        const bool canRefuse = task.handler && task.handler->CanRefuse();
        const bool mustNotOvertake = canRefuse && !task.player->waitingRequests.empty();
        if (!mustNotOvertake && DoInOneTransaction({&task, 1})) continue;
        if (canRefuse)
            Refuse(task);
        else if (task.handler)
            task.player->waitingRequests.push_back(task.request);
    }
}

/// Saves all tasks in one transaction, and sends the replies only then. Undoes all on failure.
bool Server::DoInOneTransaction(std::span<const Task> tasks) {
    try {
        Accounts::Transaction transaction(accounts);
        for (const Task& task : tasks) Do(task);
        transaction.Commit();
    } catch (const std::runtime_error& error) {
        if (m_SaveError != error.what()) engine::Console::Error("{0}", m_SaveError = error.what());
        for (auto& [player, before] : m_StatesBefore) {
            player->State() = std::move(before);
            player->unsent.clear();
        }
        for (auto& [id, before] : m_TokensBefore) m_Tokens[id] = std::move(before);
        m_StatesBefore.clear();
        m_TokensBefore.clear();
        m_Outbox.clear();
        return false;
    }
    m_StatesBefore.clear();
    m_TokensBefore.clear();
    SendOutbox();
    return true;
}

void Server::Do(const Task& task) {
    Player& player = *task.player;
    const int32_t id = task.request.MsgID;
    const bool isLogin =
        id == proto::C2sLoginReq::Info.id || id == proto::C2sCreatePlayerReq::Info.id;
    if (!player.IsLoggedIn() && !isLogin) return;
    BackUpState(player);
    // Running `./play` twice starts two servers for the same players. A player belongs to the
    // server of the latest login, and the others must not overwrite what it has saved.
    if (player.IsLoggedIn() &&
        accounts.FindServerData(player.data.uuid).saves != player.serverData.saves) {
        if (!isLogin) return Kick(player);
        player.data = {};
    }
    const SimulatedFaults now = task.handler && (!faults.onlyRequest || faults.onlyRequest == id)
                                    ? faults
                                    : SimulatedFaults();
    if (task.handler)
        task.handler->Respond(player, task.request.Data, now.refusal);
    else if (!ApplyElapsedTime(player))
        return;
    if (player.IsLoggedIn())
        player.serverData.saves = accounts.Save(player.data, player.serverData);
    QueueMessages(player, now);
}

void Server::Refuse(const Task& task) {
    task.handler->Respond(*task.player, task.request.Data, "ErrServerTrouble");
    QueueMessages(*task.player);
    SendOutbox();
}

void Server::Kick(Player& player) {
    BackUpState(player);
    player.data = {};
    player.Send(proto::S2cKickNotify());
    QueueMessages(player);
}

void Server::LogIn(Player& player, proto::PlayerData data, proto::S2cLoginRsp& reply) {
    player.serverData = accounts.FindServerData(data.uuid);
    // This forces a save, which tells other servers of the login. A full disk must not prevent the
    // login: then the others notice the first change that is saved.
    if (m_SaveError.empty()) ++player.serverData.saves;
    for (const auto& other : m_Players)
        if (other.get() != &player && other->data.uuid == data.uuid) Kick(*other);
    player.data = data;
    SkipDays(player);
    AddStartingItems(player.data, tables);
    player.idleSince = engine::Clock::RealTime();
    ApplyElapsedTime(player);
    player.unsent.clear();  // the reply contains it
    SendProgress(player);
    data = player.data;
    SplitGems(player, data.gem_bag);

    reply.playerID = data.uuid;
    reply.NickName = data.name;
    reply.InRoom = matchmaker.IsFighting(data.uuid);
    reply.ServerToken = TokenOf(data.uuid).newest = NewToken();
    data.server_time = Now();
    data.left_rename_cd = std::max(player.serverData.renameTime - data.server_time, 0);
    reply.Data = std::move(data);
}

bool Server::AcceptToken(int32_t id, const std::string& token) {
    Token& issued = TokenOf(id);
    if (issued.newest.empty() || issued.newest == token) issued.used = token;
    return issued.used == token;
}

Server::Token& Server::TokenOf(int32_t id) {
    Token& token = m_Tokens[id];
    m_TokensBefore.try_emplace(id, token);
    return token;
}

void Server::QueueMessages(Player& player, const SimulatedFaults& faults) {
    m_Outbox.push_back({&player, std::exchange(player.unsent, {}), faults});
}

void Server::SendOutbox() {
    for (const MessageBatch& batch : std::exchange(m_Outbox, {})) Send(batch);
}

void Server::Send(const MessageBatch& batch) {
    const SimulatedFaults& faults = batch.faults;
    std::vector<proto::CSPbMsgHead> messages = batch.messages;
    if (faults.stalls) return;
    if (faults.sendsUnknownMessage) messages.insert(messages.begin(), MakeUnknownMessage());

    std::string unframed, cut;
    for (proto::CSPbMsgHead& message : messages) {
        if (faults.damages) message.Data += kNoField;
        proto::Encode(message, unframed);
        if (unframed.size() > ClientSocket::kMaxReceivedSize) {  // it would break the connection
            engine::Console::Error("Message {0} is too long to send", message.MsgID);
            continue;
        }
        if (!faults.cutAt) {
            batch.player->link->Send(unframed);
            continue;
        }
        cut += static_cast<char>(unframed.size() >> 8);
        cut += static_cast<char>(unframed.size());
        cut += unframed;
    }
    if (!faults.cutAt) return;
    send(batch.player->link->Handle(), cut.data(), std::min(*faults.cutAt, cut.size()),
         MSG_NOSIGNAL);
    batch.player->link->Shutdown();
}

}  // namespace standin
