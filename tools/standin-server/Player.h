#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "net_messages/Codec.h"
#include "net_messages/Head.h"
#include "net_messages/MessageInfo.h"
#include "net_messages/PlayerData.h"
#include "standin-server/ServerData.h"
#include "tables/growth/Prices.h"

class ClientSocket;

namespace standin {

class Server;

/// Thrown when a request cannot be granted. The reason is a key in the section "ErrorCode" of the
/// client's language files.
struct Refusal : std::runtime_error {
    using runtime_error::runtime_error;
};

/// What a request may change of a player. Restored when the request is refused or the change cannot
/// be saved.
struct PlayerState {
    // Defined in the source: copying so many lists is long code, which every answer would contain.
    PlayerState();
    PlayerState(const PlayerState&);
    PlayerState& operator=(const PlayerState&);
    ~PlayerState();

    /// Saved after each request that has changed it.
    proto::PlayerData data;
    /// Saved like `data`, but never sent to clients.
    ServerData serverData;

    bool isFighting = false;     // in a stage, or together with others
    bool isReconnected = false;  // reconnected, and no stage begun since
    double idleSince = 0;        // real time
};

/// The client at the other end of a connection. Not assigned to a player before the login.
class Player : public PlayerState {
  public:
    Player(Server& server, std::unique_ptr<ClientSocket> link);
    ~Player();

    bool IsLoggedIn() const { return data.uuid; }

    /// Sends a message before the reply to the current request.
    template <class T>
    void Send(const T& message) {
        Write(message, unsent);
    }
    /// Sends a message after the reply, as the client would not understand it earlier.
    template <class T>
    void SendAfterReply(const T& message) {
        Write(message, unsentAfterReply);
    }

    // Money and items, by their ids in SystemItemDesc_Res. The client is told.
    void Grant(int32_t item, int32_t count) { Grant(ItemStacks{{item, count}}); }
    /// Sends one message, so that the client shows everything together, or nothing if `isQuiet`.
    std::vector<proto::ItemData> Grant(const ItemStacks& items, bool isQuiet = false);
    /// Like Grant(), but never refuses: gems that do not fit into the bag are sent by letter.
    void GrantOrSendLetter(ItemStacks items, bool isQuiet = false);
    /// Refuses when the player has less.
    void Spend(const Prices& prices);
    void Spend(int32_t item, int32_t count) { Spend(Prices{{item, count}}); }
    bool CanPay(const Prices& prices) const;

    /// Returns the text for the reason of a refusal, in the player's language.
    std::string Translate(const std::string& reason) const;

    PlayerState& State() { return *this; }

    Server& server;

    // --- for the server ---
    const std::unique_ptr<ClientSocket> link;
    int32_t language = 0;        // LanguageDefine
    int32_t lastUpdateTime = 0;  // the time up to which ApplyElapsedTime() has been called
    std::vector<proto::CSPbMsgHead> unsent, unsentAfterReply;
    std::vector<proto::CSPbMsgHead> waitingRequests;  // could not be saved yet

  private:
    template <class T>
    static void Write(const T& message, std::vector<proto::CSPbMsgHead>& list) {
        proto::CSPbMsgHead& head = list.emplace_back();
        head.MsgID = T::Info.id;
        proto::Encode(message, head.Data);
    }
    proto::ItemData Change(int32_t item, int64_t count);
    int32_t& Amount(int32_t item);
    void UpdateLevel(int32_t experienceItem);
};

/// Returns the sum, or the largest number that an amount can have.
int32_t AddClamped(int32_t amount, int64_t change);

/// Adds up the counts of equal items.
ItemStacks MergeStacks(const ItemStacks& items);

/// Returns the entry of a list with this id; adds one when there is none.
template <class T>
T& FindOrAdd(std::vector<T>& list, int32_t T::*idField, int32_t id) {
    for (T& entry : list)
        if (entry.*idField == id) return entry;
    T& entry = list.emplace_back();
    entry.*idField = id;
    return entry;
}

}  // namespace standin
