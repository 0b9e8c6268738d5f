-- The guilds' contest with their bosses.
local GuildBoss = {}

-- Who of the members has fought today: nobody yet.
function GuildBoss.memberRank() return { guildBossUserList = {} } end

return GuildBoss
