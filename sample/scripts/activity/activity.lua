-- The timed activities: the festival with its draws, the soul exchange and the smelters' exchange. The screen's user object
-- says which of them comes first.
local Page = require "scripts.page"

local screen = this
local models = DataManager:sharedDataManager()
local lottery, activities = models:getLotteryModel(), models:getActivityModel()
local festivalDraw, festivalTen, palaceSeal = 5, 6, 2162
local league, smeltersExchange = 56, 45

local page, showFestival, showSouls

local function open(layout, taps)
    if page then page.root:removeFromParent() end
    taps.onBack = taps.onBack or function() Page.goTo(kNavHome) end
    page = Page.open(screen, layout, taps)
end

-- --- the festival ---

local treasures = { warrior = 110, piece = 1024, item = 2121 }

local function showTreasures()
    local warrior = WarriorCurInfo:create(treasures.warrior)
    local piece = EquipCurInfo:create(treasures.piece)
    local item = ItemInfo:create(treasures.item, 1)
    local head, box, slot = page:node("warrior"), page:node("piece"), page:node("item")
    for _, record in ipairs({ warrior, piece, item }) do screen:cacheMember(record) end

    head:setWarriorInfo(warrior:getBaseInfo())
    box:setEquipInfo(piece:getBaseInfo())
    slot:updateDropItem(Drop:create(item))
    page:whenTapped(head:getMenuItem(), function() screen:showInfoView(kWarriorInfo, warrior, nil) end)
    page:whenTapped(box:getTouchMenu(), function() screen:showInfoView(kEquipInfo, piece, nil) end)
    page:whenTapped(slot:getTouchEvent(), function() screen:showInfoView(kItemInfo, item, nil) end)
end

local function showPrices()
    Page.ask(screen, "Card", "get", {}, function(data)
        if not page.isFestival then return end
        -- A seal pays for a single draw in place of jade.
        local hasSeal = models:getItemModel():getItemNum(palaceSeal) > 0
        page:node("seal"):setVisible(hasSeal)
        page:node("jade"):setVisible(not hasSeal)
        for _, card in ipairs(data and data.cards or {}) do
            if card.type == festivalDraw then
                page:write("free", card.times > 0 and "Ready!" or "Tomorrow again")
                page:write("price", card.price)
            elseif card.type == festivalTen then
                page:write("priceTen", card.price)
            end
        end
    end)
end

local function draw(type, mayCost)
    return function() Game:sharedGame():onLotteryFromLua(type, mayCost) end
end

function showFestival()
    open("festival", {
        onFree = draw(festivalDraw, 0), onDraw = draw(festivalDraw, 1), onDrawTen = draw(festivalTen, 1),
        onSouls = function() showSouls() end, onLeague = function() Page.goTo(league) end,
    })
    page.isFestival = true
    showTreasures()
    showPrices()
end

-- --- the soul exchange ---

local function showPoints()
    if not page.isExchange then return end
    local points = activities:getSoulPointInfo()
    page:write("points", points:getSoulPoint())
    for kind = 0, 3 do page:write("gain" .. kind, "+%d", points:getSoulPointFromCardAtIndex(kind)) end
end

local function showOffers(offers)
    for number, offer in ipairs(offers) do
        local warrior = WarriorCurInfo:create(offer.wid)
        screen:cacheMember(warrior)
        local head = page:node("head" .. number - 1)
        head:setWarriorInfo(warrior:getBaseInfo())
        page:whenTapped(head:getMenuItem(), function() screen:showInfoView(kWarriorInfo, warrior, nil) end)
        page:write("name" .. number - 1, warrior:getBaseInfo():getWarriorName())
        page:write("offer" .. number - 1, "%d for %d souls", offer.price, offer.souls)
    end
end

local function exchange(offer)
    Page.ask(screen, "Activity", "exchangeSouls", { wid = offer.wid }, function(data, rewards)
        if data then Page.post("show drops", Integer:create(rewards)) end
    end)
end

function showSouls()
    local offers = {}
    open("souls", {
        onExchange = function(number)
            if offers[number] then exchange(offers[number]) end
        end,
        onCards = function() Page.goTo(kNavMallLottery) end, onFestival = function() showFestival() end,
    })
    page.isExchange = true
    showPoints()
    Page.ask(screen, "Activity", "get", {}, function(data)
        if not page.isExchange then return end
        for _, activity in ipairs(data and data.activities or {}) do
            if activity.type == ActivityTypeSoulExchange then offers = activity.offers end
        end
        showOffers(offers)
    end)
end

-- --- the smelters' exchange ---

local function showEssences(offers)
    local items = models:getItemModel()
    for number, offer in ipairs(offers) do
        local essence = items:getItemBaseByID(offer.item):getItemName()
        page:write("price" .. number, "%d %s", offer.price, essence)
        page:write("held" .. number, "You have %d", items:getItemNum(offer.item))
    end
end

local function showPieces(offers)
    for number, offer in ipairs(offers) do
        local piece = EquipCurInfo:create(offer.equip)
        screen:cacheMember(piece)
        local box = page:node("piece" .. number)
        box:setEquipInfo(piece:getBaseInfo())
        page:whenTapped(box:getTouchMenu(), function() screen:showInfoView(kEquipInfo, piece, nil) end)
    end
end

local function showSmelters()
    local offers = {}
    open("smelters", {
        onBack = function() Page.goTo(kNavEquipBurn) end,
        onExchange = function(number)
            if not offers[number] then return end
            Page.ask(screen, "Activity", "exchangeEssence", { equip = offers[number].equip }, function(data, rewards)
                if not data then return end
                showEssences(offers)
                Page.post("show drops", Integer:create(rewards))
            end)
        end,
    })
    Page.ask(screen, "Activity", "getSmelters", {}, function(data)
        offers = data and data.offers or offers
        showEssences(offers)
        showPieces(offers)
    end)
end

-- --- which one ---

Page.observe(screen, lottery, "card draw from lua", function() showPrices() end)
Page.observe(screen, activities, "activity_soul_exchange_refresh", function() showPoints() end)

local wanted = screen:getUserObject()
local first = { [ActivityTypeSoulExchange] = showSouls, [smeltersExchange] = showSmelters }
local show = wanted and first[wanted:get()] or showFestival
show()
