#pragma once

// Enumerations that travel between the two players' devices. The numbers are what is sent.
namespace OrdovaNetwork {

enum class ClientType { Undefined = 0, Player1 = 1, Player2 = 2 }; // the two seats of a match
enum class BallState { OnTable = 0, Pocketed = 1, Out = 2 };       // Out: off the table, not in a pocket
enum class PlayerGameResultType { Win = 0, Lost = 1, NoResult = 2 };
enum class SyncMismatchType {
    OK = 0,
    DifferentId = 1,
    TransformData = 2,
    BigTransformData = 3,
    GameRules = 4
};

enum class EightBallType { None = 0, Solids = 1, Stripes = 2, Ball_8 = 3 };
enum class EightBallFoul {
    NO_FAUL = 0,
    HIT_BALL8 = 1,
    HIT_OTHER = 2,
    HIT_NONE = 3,
    CUEBALL_POCKETED = 4,
    JUMP_OFF_TABLE = 5,
    HIT_RAIL_NONE = 6,
    HIT_RAIL_BREAK = 7,
    BREAK_FAUL = 8,
    BREAK_EIGHTBALL_POCKETED = 9
};

enum class NineBallFoul {
    NoFoul = 0,
    HitNone = 1,
    HitRailBreak = 2,
    HitRailNone = 3,
    CueBallPocketed = 4,
    JumpOffTable = 5,
    WrongBallFirst = 6
};

enum class SnookerBallType {
    None = 0,
    Red = 1,
    Yellow = 2,
    Green = 3,
    Brown = 4,
    Blue = 5,
    Pink = 6,
    Black = 7
};
enum class SnookerFoulType {
    NoFoul = 0,
    TimeUp = 1,
    HitNone = 2,
    HitWrong = 3,
    WrongPocketed = 4,
    OtherJumpOff = 5,
    CueBallPocketed = 6,
    CueBallJumpOff = 7
};
enum class SnookerPenaltyType { None = 0, Default = 4, Blue = 5, Pink = 6, Black = 7 }; // in points

enum class CaromFoul { NoFoul = 0, OpponentCueBallHit = 1, JumpOffTable = 2 };
enum class CaromBallType { White = 0, Yellow = 1, Red = 2, None = 3 };

} // namespace OrdovaNetwork
