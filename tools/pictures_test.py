"""Checks that everything in content/pictures/ can be drawn: each hero's parts, each skill's sign."""
import unittest

import pictures


class Pictures(unittest.TestCase):
    def test_all_that_is_described_can_be_drawn(self):
        for skin in pictures.heroes():
            for card in (True, False):
                self.assertTrue(pictures.hero(skin, card).shapes, skin)
            missing = [part for part in pictures.heroes()[skin][5:]
                       if not any(name.startswith(part + " ") for name in pictures.shapes("parts.txt"))]
            self.assertEqual(missing, [], skin)
        for id_ in pictures.skills():
            self.assertTrue(pictures.skill(id_).shapes, id_)
        for name in pictures.shapes("objects.txt"):
            self.assertTrue(pictures.thing(name).shapes, name)


if __name__ == "__main__":
    unittest.main()
