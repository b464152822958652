-- The settings of this device, by name. Each has "get", "set" and "reset"; a change is stored and holds at once.
SettingService = {}

local SOFTWARE_TIER, USUAL_TIER = 1, 3
local NOTICED = 0.3

local stored = {}

local function tellControls() LuaEventCenter.luaSendForNative(SystemEvent.ON_SETTING_UPDATE) end

-- A number in the store, where the game reads it by its id. "range" holds "low" and "high", or all "values".
local function number(id, range, standard, apply)
    local key = "setting_" .. id
    local setting = range
    function setting.get() return LocalCache.GetInt(key, standard) end
    function setting.set(value)
        LocalCache.SetInt(key, value)
        apply(value)
    end
    function setting.reset() setting.set(standard) end
    function setting.mend()
        local value = setting.get()
        local sound = range.values and Lists.indexOf(range.values, value) or range.low and value >= range.low and value <= range.high
        if not sound then LocalCache.RemovekeyValue(key) end
    end
    stored[#stored + 1] = setting
    return setting
end

local function switch(id)
    local setting = number(id, { low = 0, high = 1 }, ExcelData.SettingConfig[id].State, tellControls)
    return { get = function() return setting.get() == 1 end, set = function(on) setting.set(on and 1 or 0) end, reset = setting.reset }
end

local function slider(id, apply)
    local row = ExcelData.SettingConfig[id]
    return number(id, { low = row.Min, high = row.Max }, math.floor(row.MediumDefault), apply)
end

-- One speed of the view for all these ids.
local function speed(...)
    local all = Lists.map({ ... }, function(id) return slider(id, tellControls) end)
    return {
        low = all[1].low, high = all[1].high, get = all[1].get,
        set = function(value) for _, one in ipairs(all) do one.set(value) end end,
        reset = function() for _, one in ipairs(all) do one.reset() end end,
    }
end

local function volume(id) return slider(id, function() Sound.applyVolumes() end) end

-- A switch of the picture; not every quality offers it.
local function effect(name, standard)
    local function set(on) GameQualitySettings[name].Value = on end
    return {
        get = function() return GameQualitySettings[name].RealValue end, set = set, reset = function() set(standard) end,
        offered = function() return GameQualitySettings[name].Support end,
    }
end

-- Each mode is a switch in the store; exactly one is on.
local function fireMode(scopeFirst, atOnce, byItself)
    local modes = { atOnce, scopeFirst, byItself }
    local function set(chosen)
        for _, mode in ipairs(modes) do LocalCache.SetInt("setting_" .. mode, mode == chosen and 1 or 0) end
        tellControls()
    end
    return { values = modes, get = function() return InputSetting.Instance.fireMode end, set = set, reset = function() set(atOnce) end }
end

local function frameRate(id)
    local row = ExcelData.SettingConfig[id]
    return number(id, { values = row.FPS }, row.FPS[row.State], function() GameMain.InitFrameRate() end)
end

-- The first picture of another tier can take seconds, and nothing moves meanwhile: one must have read why.
local function changeQuality(tier)
    if not (ViewHelper and ViewHelper.isOpen("Settings")) then return GameQualitySettings.SetQualityLevel(tier) end
    ViewHelper.showFlowMsg(tr "Changing the quality")
    ScriptTween.NoneTo(GameMain.Instance.Node, NOTICED):OnComplete(function()
        GameQualitySettings.SetQualityLevel(tier)
        EventManager.dispatchEvent("QUALITY_CHANGED")
    end)
end

-- A first start takes the lowest tier where a processor has to draw.
local function quality(id)
    local tiers = Lists.map(Lists.keys(ExcelData.QualityLevel), function(level) return level + 1 end)
    return number(id, { values = tiers }, GameLuaManager.DrawsInSoftware and SOFTWARE_TIER or USUAL_TIER, changeQuality)
end

local function fullScreen()
    local key = "setting_fullScreen"
    local function set(on)
        LocalCache.SetBool(key, on)
        App.FullScreen = on
    end
    return {
        get = function() return App.FullScreen end, set = set, reset = function() set(false) end,
        restore = function() App.FullScreen = App.FullScreen or LocalCache.GetBool(key, false) end,
    }
end

local function choice(key, standard)
    return {
        get = function() return LocalCache.GetBool(key, standard) end,
        set = function(on) LocalCache.SetBool(key, on) end,
        reset = function() LocalCache.SetBool(key, standard) end,
    }
end

local function language()
    return {
        values = Lists.of(Localization.OpenLanguages()),
        get = function() return Localization.Instance.CurLanguage end,
        -- Screens translate by themselves only what is written in their files.
        set = function(code)
            Localization.Instance:SetCurLanguage(code)
            EventManager.dispatchEvent("LANGUAGE_CHANGED")
        end,
    }
end

SettingService.aimAssistance = switch(1101)
SettingService.fireWhileRaising = switch(1103)
SettingService.shotgunOnPress = switch(1105)
SettingService.sniperOnPress = switch(1106)
SettingService.damageNumbers = switch(1303)
SettingService.faceForward = switch(1306)
SettingService.replays = choice("setting_deathReplays", true)
SettingService.fireMode = fireMode(4101, 4102, 4103)

SettingService.turning = speed(3201)
SettingService.turningWhileFiring = speed(3301)
SettingService.aiming = speed(3202)
SettingService.aimingWhileFiring = speed(3302)
SettingService.scope2 = speed(3203, 3303)
SettingService.scope3 = speed(3204, 3304)
SettingService.scope4 = speed(3205, 3305)
SettingService.strongScopes = speed(3206, 3207, 3208, 3306, 3307, 3308)

SettingService.frameRate = frameRate(2201)
SettingService.quality = quality(2301)
SettingService.fullScreen = fullScreen()
SettingService.shadows = effect("RealtimeShadow", true)
SettingService.grass = effect("GrassEnabled", true)
SettingService.glow = effect("BloomEnabled", true)
SettingService.smoothEdges = effect("MSAAEnabled", false)
SettingService.speedBlur = effect("RadialBlur", true)

SettingService.allSound = volume(6101)
SettingService.music = volume(6102)
SettingService.effects = volume(6103)
SettingService.surroundings = volume(6104)

SettingService.voices = number("voices", { values = { 1, 2, 3 } }, 1, function(mode) VoiceService.setMode(mode) end)
SettingService.voiceVolume = number("voiceVolume", { low = 0, high = 100 }, 100, function(volume) VoiceChatManager.Instance:SetVolume(volume) end)
SettingService.quieter = choice("setting_quieterWhileSpeaking", true)

SettingService.language = language()

-- At the start: forgets stored numbers that no menu could have set, and brings the picture back as it was left.
function SettingService.restore()
    for _, setting in ipairs(stored) do setting.mend() end
    SettingService.quality.set(SettingService.quality.get())
    SettingService.fullScreen.restore()
end

-- The game takes this setting over only while the own fighter is alive.
EventManager.add(SystemEvent.CHARACTER_ON_CREATE, SettingService, function() InputSetting.Instance:initShowDamgeText() end)
