/*
 * Opens the bundled Lua libraries and calls each a little, to show that scripts can require them.
 */
#include "script_bridge/LuaModules.h"

#include <gmock/gmock.h>

#include "common/Scripts.h"

using testing::ElementsAre;

TEST(LuaModules, LibrariesAreThereToBeRequired) {
    Scripts scripts;
    luaopen_lua_extensions(scripts.state());
    EXPECT_THAT(scripts.run("local json = require('cjson') print(json.decode('{\"a\": [1, 2]}').a[2])"),
                ElementsAre("2"));
    // Inflating returns further values that `print` appends, so only the start is compared.
    EXPECT_THAT(
        scripts.run("local zlib = require('zlib') print(zlib.inflate()(zlib.deflate()('text', 'finish')))"),
        ElementsAre(testing::StartsWith("text")));
    EXPECT_THAT(scripts.run("print(require('socket.url').escape('a b'), require('mime').b64('x'))"),
                ElementsAre("a%20b\teA==\tnil"));
    // No output means that no `assert` failed.
    EXPECT_THAT(
        scripts.run(
            "for _, name in ipairs({'http', 'ftp', 'smtp'}) do assert(require('socket.' .. name)) end"),
        ElementsAre());
}
