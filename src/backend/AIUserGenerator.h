#pragma once
#include "backend/RootService.h"
#include <memory>
#include <string>
#include <vector>

namespace Engine {
class RecordFields;
}
namespace OrdovaService {
struct UserData;
}
namespace Ordova {
class WebApiConnection;

struct AIUserData { // somebody who doesn't exist
    int Id = 0;
    std::string Name;
    double Elo = 0;
    static void List(Engine::RecordFields &fields);
};

// Makes up whom the computer plays for when nobody else was found: often one of a list from the content host,
// whom this player hasn't met lately, else a new guest. Either is about as strong as the player.
class AIUserGenerator : public RootService<AIUserGenerator> {
public:
    std::vector<AIUserData> AIUserDataList; // comes with each login

    std::shared_ptr<OrdovaService::UserData> GenerateAIUser();

    void OnCreate() override;

private:
    WebApiConnection &Connection() const;
    const AIUserData *GetRandomAIUserData(double elo); // nullptr: nobody is near
    std::string GenerateAIUserName() const;
    static double CalculateAIUserElo(double activeUserElo);
};

} // namespace Ordova
