"""What tools/check_rooms.py must refuse, and what it must let pass."""
import sys
import unittest
from pathlib import Path

sys.path.insert(0, str(Path(__file__).parents[2] / "tools"))
from check_rooms import faults  # noqa: E402

REFUSED = """
engine/core/World.h foundation/Logger.h
table/V2Ball.cpp match/Rooms.h
outside_services/FunnelManager.cpp match/MatchScene.h
player_ui/Money.cpp lobby/LobbyManager.h
lobby/LobbyManager.cpp home/MainPanel.h
home/PlayPanel.cpp tutorial/TutorialManager.h
startup/GameApplication.cpp server/Server.h
challenges/ChallengesPanel.cpp devtools/DebugObjects.h
server/Season.cpp backend/WebApiConnection.h
newroom/Thing.cpp engine/core/World.h
""".strip().splitlines()

FINE = """
lobby/LobbyManager.cpp lobby/TopBar.h
home/PlayPanel.cpp challenges/Tournaments.h
economy/Goods.cpp outside_services/VideoAdManager.h
foundation/ui/PopupPanel.h views/Looks.h
startup/GameApplication.cpp devtools/DebugObjects.h
server/Season.cpp protocol/SeasonData.h
main.cpp server/HomeProgram.h
""".strip().splitlines()


class CheckRooms(unittest.TestCase):
    def test_includes(self):
        for uses, refused in ((REFUSED, True), (FINE, False)):
            for use in uses:
                with self.subTest(use):
                    path, included = use.split()
                    self.assertEqual(bool(faults(path, f'#include "{included}"\n')), refused)


if __name__ == "__main__":
    unittest.main()
