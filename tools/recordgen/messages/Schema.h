#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

/// The meaning of `*.messages` files: what the client and the logic server say to each other.
/// docs/messages.md tells how the files are written.
namespace messages {

enum class Kind { Int32, Int64, Bool, Float, String, Bytes, Message };
enum class Rule { Optional, Required, Repeated };

struct Message;

struct Field {
    std::string name;
    int32_t tag = 0;
    Kind kind = Kind::Message;
    Rule rule = Rule::Optional;
    /// What the file calls the type, and the message it names.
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
    /// 0 when it has none.
    int32_t id = 0;
    std::vector<Field> fields;
    std::string comment;
    int line = 0;
    /// Somewhere there is a list of them.
    bool isListed = false;

    std::string FullName() const { return nameSpace + "." + name; }
};

struct File {
    std::string name;
    std::string path;
    std::vector<std::unique_ptr<Message>> messages;
};

/// All messages there are, from the files of one folder.
class Library {
  public:
    /// `folder` lies in the source folder and is what includes name: "net_messages". Throws
    /// schema::Error.
    Library(const std::string& sources, const std::string& folder);

    const std::string& Folder() const { return m_Folder; }
    const std::vector<std::unique_ptr<File>>& Files() const { return m_Files; }
    /// Both enumerations of ids, client and server, by ascending id.
    const std::map<int32_t, std::string>& Ids() const { return m_Ids; }
    /// By its name, which may leave out the namespace as long as only one message is called so.
    const Message* Find(const std::string& name) const;
    /// The shortest name that finds it.
    std::string NameOf(const Message& message) const;

  private:
    friend class Parser;
    void Resolve(const File& file, Message& message);
    void RefuseCircles(const Message& message, int depth) const;

    const std::string m_Folder;
    std::vector<std::unique_ptr<File>> m_Files;
    std::map<int32_t, std::string> m_Ids;
    std::map<std::string, Message*> m_ByFullName;
    std::multimap<std::string, Message*> m_ByName;
};

}  // namespace messages
