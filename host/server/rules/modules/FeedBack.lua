local given = require "given"
local lists = require "lists"

local FeedBack = {}

-- It is kept in the player's file.
function FeedBack.add(player, a)
    lists.add(player, "feedback", { ts = front.time(), content = given.text(a.content) })
end

return FeedBack
