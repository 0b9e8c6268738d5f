local lists = require "lists"
local refuse = require "refuse"

local FeedBack = {}

-- It is kept in the player's file.
function FeedBack.add(player, a)
    lists.add(player, "feedback", { ts = front.time(), content = a.content or refuse "badRequest" })
end

return FeedBack
