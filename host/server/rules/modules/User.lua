local accounts = require "accounts"
local tell = require "tell"

local User = {}

function User.get(player) return tell.user(player, {}) end

local traits = { "Swift", "Grey", "Wild", "Calm", "Bold", "Jade" }
local beings = { "Fox", "Reed", "Pine", "Wolf", "Moon", "Hawk", "Carp" }

-- Goes through all pairs, so that no suggestion follows itself.
function User.randName(player)
    player.namesSuggested = (player.namesSuggested or player.account) + 1
    local n = player.namesSuggested
    return { name = traits[n % #traits + 1] .. " " .. beings[n % #beings + 1] }
end

function User.registerToPlat(player) accounts.addWorld(accounts.get(player.account), player.world) end

function User.privileges(player)
    local running = {}
    for _, privilege in ipairs(player.privileges) do
        if privilege.endTs > front.time() then table.insert(running, privilege) end
    end
    player.privileges = running
    return { privileges = running }
end

return User
