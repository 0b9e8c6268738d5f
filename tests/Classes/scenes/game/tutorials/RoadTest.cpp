#include "support/ServedGameTest.h"
struct RoadTest : ServedGameTest { RoadTest() : ServedGameTest({}, kWithTutorial) {} };
TEST_F(RoadTest, Look) {
    logIn(kSpringValley);
    for (int i = 0; i < 50 && !stage.find("Choose"); ++i) { pass(1.5); stage.savePicture(std::string("/tmp/tutpics/f") + char('A'+i/10)+char('0'+i%10) + ".png"); if (i%2) stage.tap(320, 500);}
    tap("Lady Plum"); tap("Choose"); tap("That's me"); pass(1); stage.tap(320,500); pass(1);
}
