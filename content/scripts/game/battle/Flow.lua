-- The way into a battle and out of it again.
Flow = {}

-- Modes that are still to come; the menu shows them dimmed.
local later = { [10001] = true, [10005] = true, [20002] = true }

function Flow.canPlay(mode)
    local row = ExcelData.Match[mode]
    return row ~= nil and not later[mode]
end

-- Starts what the profile says; false when it can't be played yet.
function Flow.start()
    local profile = Backend.profile()
    if not Flow.canPlay(profile.mode) or Flow.running then return false end
    Flow.running = true
    local settings, data = GameSettings.Instance, BattleData.Instance
    settings.playMode = GameEnum.PlayMode.SingleMode
    settings.MyCharId = profile.character
    settings.WeaponMain01 = profile.gun
    settings.BotLevel = profile.bots
    data.ModeID = profile.mode
    data.SceneID = ExcelData.Match[profile.mode].Map[1]
    settings.MapName = ExcelData.Map[data.SceneID].Path
    ViewHelper.closeLayer("content")
    Stage.hide()
    ViewHelper.showView("Loading")
    BattleManager.Instance:StartBattle(false, nil)
    return true
end

-- Leaves the battle, from whatever it is doing.
function Flow.leave()
    if not Flow.running then return end
    BattleManager.Instance:StopBattle()
end

EventManager.add(SystemEvent.BATTLE_ON_LOADING_END, Flow, function()
    BattleManager.Instance:StartLogic()
    GameHelper.SendReady()
    ViewHelper.closeView("Loading")
    ViewHelper.showView("HUD")
end)

EventManager.add(SystemEvent.BATTLE_ON_UNLOADING_START, Flow, function()
    if not Flow.running then return end
    ViewHelper.closeLayer("content")
    ViewHelper.closeView("Death")
    if ViewHelper.isOpen("Settlement") then return end
    ViewHelper.showView("Loading")
end)

EventManager.add(SystemEvent.BATTLE_ON_UNLOADING_END, Flow, function()
    if not Flow.running then return end
    Flow.running = false
    ViewHelper.closeView("Loading")
    if not ViewHelper.isOpen("Settlement") then ViewHelper.showView("Lobby") end
end)
