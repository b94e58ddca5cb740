#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

/// The content of `*.messages` files: the messages between the client and the logic server.
/// docs/messages.md describes the format.
namespace messages {

enum class Kind { Int32, Int64, Bool, Float, String, Bytes, Message };
enum class Rule { Optional, Required, Repeated };

struct Message;

struct Field {
    std::string name;
    int32_t tag = 0;
    Kind kind = Kind::Message;
    Rule rule = Rule::Optional;
    /// The type as written in the file, and the message that it names.
    std::string type;
    const Message* message = nullptr;
    std::string comment;
    int line = 0;
};

struct File;

struct Message {
    std::string name;
    /// "proto.server"
    std::string nameSpace;
    const File* file = nullptr;
    /// 0 for messages without an id.
    int32_t id = 0;
    std::vector<Field> fields;
    std::string comment;
    int line = 0;
    /// A repeated field holds such messages.
    bool isListed = false;

    std::string FullName() const { return nameSpace + "." + name; }
};

struct File {
    std::string name;
    std::string path;
    std::vector<std::unique_ptr<Message>> messages;
};

/// All messages, from the files of one folder.
class Library {
  public:
    /// `folder` is relative to `sources`, as in includes: "net_messages". Throws schema::Error.
    Library(const std::string& sources, const std::string& folder);

    const std::string& Folder() const { return m_Folder; }
    const std::vector<std::unique_ptr<File>>& Files() const { return m_Files; }
    /// The names of all message ids, of client and server, by id.
    const std::map<int32_t, std::string>& Ids() const { return m_Ids; }
    /// Finds a message by name. The namespace can be omitted when the name is unique.
    const Message* Find(const std::string& name) const;
    /// The shortest name by which Find() returns the message.
    std::string NameOf(const Message& message) const;

  private:
    friend class Parser;
    void Resolve(const File& file, Message& message);
    void CheckNesting(const Message& message, int depth) const;

    const std::string m_Folder;
    std::vector<std::unique_ptr<File>> m_Files;
    std::map<int32_t, std::string> m_Ids;
    std::map<std::string, Message*> m_ByFullName;
    std::multimap<std::string, Message*> m_ByName;
};

}  // namespace messages
