local accounts = require "accounts"
local tell = require "tell"

local User = {}

function User.get(player) return tell.user(player, {}) end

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
