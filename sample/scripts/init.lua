-- Runs when the script engine starts.

function __G__TRACKBACK__(message)
    print(debug.traceback("[LUA ERROR] " .. tostring(message), 2))
end
