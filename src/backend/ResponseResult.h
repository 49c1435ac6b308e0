#pragma once
#include "engine/storage/Record.h"
#include "protocol/ResponseCode.h"

namespace OrdovaService {

template <class T>
struct ResponseResult { // the envelope of every answer
    T Data{};
    ResponseCode Status = ResponseCode::Fail;
    bool HasData = false; // it succeeded, and some came, as for each deal. Else Data tells nothing

    bool Succeeded() const { return Status == ResponseCode::Success; }
    static void List(Engine::RecordFields &fields) {
        fields.Add<&ResponseResult::Data, &ResponseResult::Status>();
    }
};

} // namespace OrdovaService
