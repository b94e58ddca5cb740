#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "net_messages/Codec.h"
#include "net_messages/Head.h"
#include "net_messages/MessageInfo.h"
#include "net_messages/PlayerData.h"
#include "standin-server/Notes.h"
#include "tables/growth/Prices.h"

class ClientSocket;

namespace standin {

class Server;

/// Thrown by whoever cannot do what is asked. The reason is a key in the section "ErrorCode" of the
/// client's language files.
struct Refusal : std::runtime_error {
    using runtime_error::runtime_error;
};

/// What a request may change of a player. When it is refused, or cannot be saved, all of it is as
/// before.
struct PlayerState {
    // Copying so many lists is long code, which every answer would bring along again.
    PlayerState();
    PlayerState(const PlayerState&);
    PlayerState& operator=(const PlayerState&);
    ~PlayerState();

    /// All that is kept of him. What a request changes here is saved.
    proto::PlayerData data;
    /// The same for what no client is told.
    Notes notes;

    bool isFighting = false;  // in a stage, or together with others
    bool isBack = false;      // after a lost link, and has begun no stage since
    double idleSince = 0;     // real time
};

/// Whoever is at the other end of a link: nobody in particular until he has logged in.
class Player : public PlayerState {
  public:
    Player(Server& server, std::unique_ptr<ClientSocket> link);
    ~Player();

    bool IsIn() const { return data.uuid; }

    /// Reaches the client before the reply to the request under way does.
    template <class T>
    void Tell(const T& message) {
        Write(message, untold);
    }
    /// For what the client only understands after the reply.
    template <class T>
    void TellAfterwards(const T& message) {
        Write(message, afterwards);
    }

    // Money and things, by the ids of SystemItemDesc_Res. The client is told.
    void Give(int32_t item, int32_t count) { Give(Things{{item, count}}); }
    /// In one message, so that the client shows them together. A quiet one shows nothing.
    std::vector<proto::ItemData> Give(const Things& things, bool isQuiet = false);
    /// The same for what cannot wait until he has room: then his gems come by letter.
    void Bring(Things things, bool isQuiet = false);
    // These refuse when he has less.
    void Take(int32_t item, int32_t count) { Take(Prices{{item, count}}); }
    void Take(const Prices& prices);
    bool Has(const Prices& prices) const;

    /// The text for a refusal's reason, in the language in which he plays.
    std::string Translate(const std::string& reason) const;

    PlayerState& State() { return *this; }

    Server& server;

    // --- for the server ---
    const std::unique_ptr<ClientSocket> link;
    int32_t language = 0;  // LanguageDefine
    int32_t timeSeen = 0;  // up to which time has passed for him
    std::vector<proto::CSPbMsgHead> untold, afterwards;
    std::vector<proto::CSPbMsgHead> waiting;  // requests that could not be saved yet

  private:
    template <class T>
    static void Write(const T& message, std::vector<proto::CSPbMsgHead>& list) {
        proto::CSPbMsgHead& head = list.emplace_back();
        head.MsgID = T::Info.id;
        proto::Encode(message, head.Data);
    }
    proto::ItemData Change(int32_t item, int64_t count);
    int32_t& Amount(int32_t item);
    void Rise(int32_t experience);
};

/// Three boxes with gold make one heap of it.
Things Heaped(const Things& things);

/// The entry of a list that has this id; a new one when there is none.
template <class T>
T& EntryOf(std::vector<T>& list, int32_t T::*idField, int32_t id) {
    for (T& entry : list)
        if (entry.*idField == id) return entry;
    T& entry = list.emplace_back();
    entry.*idField = id;
    return entry;
}

}  // namespace standin
