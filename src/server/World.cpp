#include "server/World.h"
#include "engine/core/Log.h"
#include "server/Subjects.h"

namespace OrdovaServer {
using OrdovaService::ResponseCode;
using std::chrono::days;

constexpr days AnswersKept(60);
constexpr size_t LongestId = 64; // characters; games send 32

static int64_t Seconds(DateTime time) {
    return std::chrono::duration_cast<std::chrono::seconds>(time.time_since_epoch()).count();
}
static ApiAnswer Refusal(ResponseCode status) {
    return {200, R"({"Data":null,"Status":)" + std::to_string(int(status)) + "}"};
}

World::World(const std::string &file) : Store(file) {
    OpenAll(Answers);
    Store.Sql.Do("DELETE FROM answers WHERE time < ?", Seconds(Clock() - AnswersKept));
}

std::optional<Session> World::FindSession(const std::string &token) {
    return token.empty() ? std::nullopt : Store.Read<Session>(token);
}

ApiAnswer World::Answer(const ApiRequest &request) {
    const auto *handler = Answers.Find(request.Path);
    if (!handler) return Refusal(ResponseCode::NotAllowed);
    const auto session = FindSession(request.Token);
    if (!session && handler->Who == Answers::From::Players) return {401, {}};
    if (request.Id.size() > LongestId) return {400, {}};
    try {
        return AnswerOnce(request, session.value_or(Session()), *handler);
    } catch (const Answers::BadRequest &) {
        return {400, {}};
    } catch (...) {
        Engine::Log(Engine::LogKind::Error, request.Path + ": " + Engine::Describe(std::current_exception()));
        return {500, {}};
    }
}

// A request that is sent again gets its first answer. Only what changed something has to be remembered.
ApiAnswer World::AnswerOnce(const ApiRequest &request, const Session &session,
                            const Answers::Handler &handler) {
    const std::string key = session.UserId + " " + request.Path + " " + request.Id;
    if (!request.Id.empty())
        if (Rows rows = Store.Sql.Run("SELECT answer FROM answers WHERE request = ?", key); rows.Next())
            return {200, rows.Text(0)};

    Visit visit(*this, session);
    const auto remember = [&](const std::string &answer) {
        if (!request.Id.empty())
            Store.Sql.Do("INSERT INTO answers (request, time, answer) VALUES (?, ?, ?)", key,
                         Seconds(visit.Now()), answer);
    };
    ApiAnswer answer;
    try {
        Transaction transaction(Store.Sql);
        const int64_t before = Store.Sql.Changes();
        answer.Body = handler.Answer(visit, request.Body);
        visit.Save();
        if (visit.IsAnswerKept || Store.Sql.Changes() != before) remember(answer.Body);
        transaction.Commit();
    } catch (const Refused &refused) {
        answer = Refusal(refused.Status);
        remember(answer.Body);
        return answer;
    } catch (const First &first) {
        first.Do();
        return AnswerOnce(request, session, handler);
    }
    if (OnPush)
        for (const auto &push : visit.Pushes()) OnPush(push);
    return answer;
}

void World::Do(const std::function<void(Visit &)> &action) {
    Visit visit(*this, Session());
    Transaction transaction(Store.Sql);
    action(visit);
    visit.Save();
    transaction.Commit();
    if (OnPush)
        for (const auto &push : visit.Pushes()) OnPush(push);
}

const Answers::Handler *Answers::Find(const std::string &path) const {
    const auto found = mHandlers.find(path);
    return found == mHandlers.end() ? nullptr : &found->second;
}

} // namespace OrdovaServer
