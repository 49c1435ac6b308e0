"""What tools/check_texts.py must refuse."""
import sys
import tempfile
import unittest
from pathlib import Path

sys.path.insert(0, str(Path(__file__).parents[2] / "tools"))
from check_texts import faults  # noqa: E402

ENGLISH = {"ID_Play": "Play", "ID_Need": "You need {0:n0} more {1}"}


class CheckTexts(unittest.TestCase):
    def faults_of(self, text):
        with tempfile.TemporaryDirectory() as folder:
            path = Path(folder) / "de.txt"
            path.write_text(text, encoding="utf-8")
            return faults(ENGLISH, path)

    def test_cases(self):
        self.assertEqual(self.faults_of("// German\n\nID_Need = Dir fehlen {1}: {0:n0}\nID_Play = Spielen\n"), [])
        for text in ["ID_Need = Dir fehlen {0:n0}", "ID_Need = Dir fehlen {0} {1}", "ID_Play = Spielen {0}",
                     "ID_Plai = Spielen", "ID_Play = Spielen\nID_Play = Los", "ID_Play", "ID_Play ="]:
            self.assertEqual(len(self.faults_of(text)), 1, text)


if __name__ == "__main__":
    unittest.main()
