#pragma once

// Everything that the game asks the backend for: each call once, with its path and the types of what is sent
// and what is answered. WebApiConnection::Post sends it; the server's handlers are registered by it.
namespace OrdovaService {

template <class RequestType, class AnswerType>
struct Call {
    using Request = RequestType;
    using Answer = AnswerType;
    const char *Path; // below the API's address
};

} // namespace OrdovaService
