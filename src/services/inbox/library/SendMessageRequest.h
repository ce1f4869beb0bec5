// A message to other players: whom it is for, what it says, and how long it lies in their inboxes.
#pragma once
#include <memory>
#include <string>
#include <vector>

namespace google::protobuf {
class Message;
}
namespace tarv::inbox {
class MessageRequest;
}

namespace Com::Tarv::Inbox {

class SendMessageRequest {
public:
    static constexpr int DEFAULT_TTL = 604'800; // a week

    SendMessageRequest();

    void AddRecipients(std::vector<std::string> const& userIds);
    void SetSubject(std::string const& subject);
    void SetBody(google::protobuf::Message const& body);
    void SetTtl(int seconds);

    std::string ToByteArray() const;

private:
    std::shared_ptr<::tarv::inbox::MessageRequest> messageRequest;
};

}
