/*
 * Fills a protobuf MessageRequest step by step and turns it into bytes for ApiClient::SendMessage.
 */
#include "services/inbox/library/SendMessageRequest.h"

#include "services/inbox/proto/message_request.pb.h"

namespace Com::Tarv::Inbox {

SendMessageRequest::SendMessageRequest()
    : messageRequest(std::make_shared<::tarv::inbox::MessageRequest>()) {
    // Holds unless a later SetTtl replaces it.
    SetTtl(DEFAULT_TTL);
}

void SendMessageRequest::AddRecipients(std::vector<std::string> const& userIds) {
    // Adds to the recipients of earlier calls.
    for (auto const& id : userIds) messageRequest->add_user_ids_to(id);
}

void SendMessageRequest::SetSubject(std::string const& subject) { messageRequest->set_subject(subject); }

void SendMessageRequest::SetBody(google::protobuf::Message const& body) {
    // PackFrom stores the type's name along with the bytes, so the receiver can tell what the body
    // is.
    messageRequest->mutable_body()->PackFrom(body);
}

void SendMessageRequest::SetTtl(int seconds) { messageRequest->set_ttl(seconds); }

std::string SendMessageRequest::ToByteArray() const { return messageRequest->SerializeAsString(); }

}
