#pragma once
#include "backend/Calls.h"
#include "server/Visit.h"
#include <typeindex>

namespace OrdovaServer {

// What a handler answers: the record alone when all is well, or a record with another status.
template <class T>
struct Reply {
    Reply(T data, OrdovaService::ResponseCode status = OrdovaService::ResponseCode::Success)
        : Data(std::move(data)), Status(status) {}
    Reply(OrdovaService::ResponseCode status) : Status(status) {}
    T Data{};
    OrdovaService::ResponseCode Status;
};

// All that the server can answer. Each subject (accounts, matches, shop, ...) is a source file of short
// functions and one that registers them:
//
//     static BuyItemResponse BuyItem(Visit &visit, const BuyItemRequest &request) {
//         Account &player = visit.Player();
//         const Price &price = visit.TheWorld().Catalogue.PriceOf(request.ItemId, request.PriceType);
//         player.Pay(price); // refuses when it is too much, and then nothing has happened
//         ...
//         return answer;
//     }
//     void OpenShop(Answers &answers) {
//         answers.On(Calls::BuyItem, &BuyItem);
//         answers.Fill<GameData>(&FillPaymentItems); // its part of a record that several subjects fill
//     }
//
// and a line in Subjects.h and Subjects.cpp. What a subject remembers of a player is a record of its own:
// visit.Mine<HighLowGame>() (see Store.h). A call that nobody registered is refused.
class Answers {
public:
    enum class From { Players, Anybody }; // Anybody: also before the login

    template <class Request, class Answer, class Handler>
    void On(const OrdovaService::Call<Request, Answer> &call, Handler handler, From from = From::Players) {
        mHandlers[call.Path] = {from, [handler](Visit &visit, const std::string &body) {
                                    const auto request = Engine::ReadJson<Request>(body);
                                    if (!request) throw BadRequest();
                                    const Reply<Answer> reply = handler(visit, *request);
                                    return Engine::WriteJson(
                                        OrdovaService::ResponseResult<Answer>{reply.Data, reply.Status});
                                }};
    }

    // Records that several subjects have a part in, such as UserData, LoginData and GameData. The account is
    // the one that the record is about.
    template <class Record>
    void Fill(void (*part)(Visit &, Account &, Record &)) {
        mParts[typeid(Record)].push_back([part](Visit &visit, Account &account, void *record) {
            part(visit, account, *static_cast<Record *>(record));
        });
    }
    template <class Record>
    void Complete(Visit &visit, Account &account, Record &record) const {
        if (const auto parts = mParts.find(typeid(Record)); parts != mParts.end())
            for (const auto &part : parts->second) part(visit, account, &record);
    }
    template <class Record>
    Record Completed(Visit &visit, Account &account, Record record = {}) const {
        Complete(visit, account, record);
        return record;
    }

    struct BadRequest {}; // no JSON, or not what the call takes
    struct Handler {
        From Who;
        std::function<std::string(Visit &, const std::string &body)> Answer;
    };
    const Handler *Find(const std::string &path) const;

private:
    std::map<std::string, Handler, std::less<>> mHandlers;
    std::map<std::type_index, std::vector<std::function<void(Visit &, Account &, void *)>>> mParts;
};

} // namespace OrdovaServer
