-- Runs when the script engine starts.

function __G__TRACKBACK__(message)
    print(debug.traceback("[LUA ERROR] " .. tostring(message), 2))
end

-- A board greets the player as soon as the login's scene stands.
local center = NotificationCenter:sharedNotificationCenter()
center:registerScriptObserver(center, function()
    local login = Director:shared():getRunningScene():getChildren():first()
    local root = require("board.board").open(login, { "Welcome back!", "The tower opens today.", "欢迎" })
    local fighter = ResourceManager:sharedResourceManager():getUnitAnimate2X(1)
    fighter:setPosition(320, 300)
    root:addChild(fighter)
end, "open the board")
center:postNotification("open the board", 0.5)
