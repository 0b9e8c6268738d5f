local Guild = {}

-- Nobody is in a guild.
function Guild.get(player) return { guildUser = { uid = player.user.uid, gid = 0 } } end

return Guild
