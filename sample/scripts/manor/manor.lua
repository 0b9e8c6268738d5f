-- The posts of the player's estate, for which he picks guards.
local Page = require "scripts.page"

local screen = this
local warriors = DataManager:sharedDataManager():getWarriorModel()
local center = NotificationCenter:sharedNotificationCenter()

-- What a post may ask for: a zone of data/skill/skill_zone, a role and a grade.
local posts = {
    { title = "The gate", wish = "A defender who holds one foe", zone = 1, location = kLocationTypeT },
    { title = "The orchard", wish = "A purple attacker", location = kLocationTypeDPS, grade = kWarGradePurple },
    { title = "The watchtower", wish = "An attacker who reaches all foes", zone = 5, location = kLocationTypeDPS },
}
local chosen

-- Nobody stands on two posts.
local function chooseFor(post)
    local taken = Array:create()
    for _, other in ipairs(posts) do
        if other ~= post and other.guard then taken:add(Integer:create(other.guard)) end
    end
    chosen = post
    screen:showSelect(taken, 1, post.zone or 0, post.location or 0, post.grade or 0, 0)
end

local function showGuard(post)
    local base = post.guard and warriors:getWarriorBaseByWID(post.guard)
    if base then post.row:node("head"):setWarriorInfo(base) end
    post.row:write("guard", base and base:getWarriorName() .. " stands guard." or "Nobody is here.")
end

local page = Page.open(screen, "manor", { onBack = function() Page.goTo(kNavHome) end })
for number, post in ipairs(posts) do
    post.number = number
    post.row = Page.read("manor_post", { onChoose = function() chooseFor(post) end }, page:node("posts"))
    post.row.root:setPosition(0, (#posts - number) * 158)
    post.row:write("title", post.title)
    post.row:write("wish", post.wish)
    showGuard(post)
end
-- A refusal leaves them as they are.
local function showGuards(data)
    for number, warriorId in ipairs(data and data.guards or {}) do
        posts[number].guard = warriorId ~= 0 and warriorId or nil
        showGuard(posts[number])
    end
end

Page.observe(screen, center, "onWarriorSelected", function(warriorId)
    Page.ask(screen, "Manor", "guard", { post = chosen.number, wid = warriorId:get() }, showGuards)
end)
Page.ask(screen, "Manor", "get", {}, showGuards)
