#pragma once
#include "support/Person.h"
#include "support/ShotChooser.h"

// Somebody who plays matches, for everybody at the screen. Works out each touch from the balls and buttons as
// they stand, so that neither a new layout nor another feel of the table disturbs him.
class MatchPerson : public Person {
public:
    using Person::Person;
    double Carelessness = 0; // share of the shots that go anywhere
    int Shots = 0, Placements = 0, Nominations = 0;

    Ordova::V2VantikGameManager &Match() { return The<Ordova::V2VantikGameManager>(); }
    bool IsAsked();          // does the match wait for him?
    std::string Situation(); // for a test that fails
    void Play();             // does what the match asks for: a shot, a place for the cue ball, a free ball
    void Aim(Engine::Vector3 direction);
    void Pull(double power); // the power bar down by that share of its length, and lets go
    void PlaceCueBall(Engine::Vector3 place);
    void Nominate();
    void Leave();                                    // through the menu, to the start screen
    Engine::Vector2 OnScreen(Engine::Vector3 place); // seen from above

private:
    bool MayShoot();
    Engine::Vector2 FreePlaceNear(Engine::Vector2 wanted);
    double AimError(Engine::Vector3 direction); // degrees
};
