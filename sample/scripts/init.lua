-- Runs when the script engine starts.

function __G__TRACKBACK__(message)
    print(debug.traceback("[LUA ERROR] " .. tostring(message), 2))
end

-- A board greets the player as soon as the login's scene stands.
local center = NotificationCenter:sharedNotificationCenter()
center:registerScriptObserver(center, function()
    local login = Director:shared():getRunningScene():getChildren():first()
    require("board.board").open(login, { "Welcome back!", "The tower opens today.", "欢迎" })
end, "open the board")
center:postNotification("open the board", 0.5)
