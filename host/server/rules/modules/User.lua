local accounts = require "accounts"

local User = {}

function User.registerToPlat(player) accounts.addWorld(accounts.get(player.account), player.world) end

return User
