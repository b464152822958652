-- The pages of the settings in the player's language. A row shows one setting: as a switch, a slider, or with "labels" as a choice.
local function row(setting, name, help, labels) return { setting = setting, name = name, help = help, labels = labels } end

local S = SettingService

local function combat()
    return {
        row(S.fireMode, tr "Fire mode",
            tr "At once: the gun fires from the hip. Sight first: firing raises the sight. By itself: it fires whenever a rival is under the crosshair.",
            { tr "At once", tr "Sight first", tr "By itself" }),
        row(S.aimAssistance, tr "Aim assistance", tr "While you aim or fire, the view leans toward a rival near the crosshair."),
        row(S.fireWhileRaising, tr "Fire while raising the sight", tr "On: you can fire before the sight is up. Off: the first shot waits for it."),
        row(S.shotgunOnPress, tr "Shotgun fires on press", tr "Off: hold the button to take aim, and the shotgun fires when you let go."),
        row(S.sniperOnPress, tr "Sniper rifle fires on press", tr "Off: hold the button to take aim, and the rifle fires when you let go."),
        row(S.faceForward, tr "Always face forward", tr "Your fighter looks where you look and steps sideways. Off: he turns to where he runs."),
        row(S.damageNumbers, tr "Damage numbers", tr "Each of your hits shows how much it took."),
        row(S.replays, tr "Replays", tr "Against other people: after a fall, see it with the eyes of whoever did it. From the next battle on; without it, the game needs less memory."),
    }
end

local function mouse()
    local scope = tr "How fast the view turns through this scope, firing or not. The stronger the scope, the more a lower value helps."
    return {
        row(S.turning, tr "Turning speed", tr "How far the view turns when you move the mouse."),
        row(S.turningWhileFiring, tr "Turning while firing", tr "How fast the view turns while you fire from the hip."),
        row(S.aiming, tr "Aiming", tr "How fast the view turns through a red dot or holo sight. Lower values make small corrections easier."),
        row(S.aimingWhileFiring, tr "Aiming while firing", tr "How fast the view turns while you fire through a red dot or holo sight."),
        row(S.scope2, tr "2x scope", scope),
        row(S.scope3, tr "3x scope", scope),
        row(S.scope4, tr "4x scope", scope),
        row(S.strongScopes, tr "Stronger scopes", scope),
    }
end

local function picture()
    local tiers = Lists.map(S.quality.values, function(tier) return tr(ExcelData.QualityLevel[tier - 1].NameKey) end)
    return {
        row(S.quality, tr "Quality", tr "Sharpness, shadows and how far you see detail. Go down a step if the picture stutters.", tiers),
        row(S.frameRate, tr "Frames a second", tr "The most pictures that are drawn in a second. Fewer keep a laptop cool.",
            Lists.map(S.frameRate.values, tostring)),
        row(S.fullScreen, tr "Full screen", tr "The game fills the whole screen. F11 does the same at any time."),
        row(S.shadows, tr "Shadows", tr "Fighters, trees and houses cast shadows. Each quality keeps its own choice."),
        row(S.grass, tr "Grass", tr "Blades of grass and flowers grow on the ground."),
        row(S.glow, tr "Glow", tr "The sun, lamps and muzzle fire shine beyond their edges."),
        row(S.smoothEdges, tr "Smooth edges", tr "Takes the steps out of slanted edges, at some cost in speed."),
        row(S.speedBlur, tr "Speed blur", tr "The rim of the picture blurs for a moment when you slide."),
    }
end

local function sound()
    return {
        row(S.allSound, tr "All sound", tr "How loud the whole game is."),
        row(S.music, tr "Music", tr "The music of the camp and of a battle's end."),
        row(S.effects, tr "Effects", tr "Shots, steps, skills and the clicks of the menus."),
        row(S.surroundings, tr "Surroundings", tr "Wind, birds and all else that belongs to a place."),
    }
end

local function voices()
    local rows = {
        row(S.voices, tr "Microphone",
            tr "In a camp your team hears you, and in a battle rivals within 30 m, too. By key: while you hold C. Open: whenever you speak. Off: you hear nobody, either.",
            { tr "By key", tr "Open", tr "Off" }),
        row(S.voiceVolume, tr "Voices", tr "How loud the others are."),
        row(S.quieter, tr "Quieter game", tr "The game is quieter while you speak."),
    }
    for _, person in ipairs(VoiceService.people()) do
        rows[#rows + 1] = row(person.setting, person.name, tr "How loud you hear this player. The loudspeaker turns his voice off and on.")
    end
    return rows
end

local function language()
    local names = Lists.map(S.language.values, Localization.LanguageName)
    return { row(S.language, tr "Language", tr "The language of all texts.", names) }
end

return function()
    return {
        { id = "combat", name = tr "Combat", sign = "aim", picture = "Quarry", rows = combat() },
        { id = "mouse", name = tr "Mouse", sign = "mouse", picture = "TrainingMap", rows = mouse() },
        { id = "keys", name = tr "Keys", sign = "keys", picture = "TrainingMap", rows = {}, keys = Keys.all(),
            help = tr "The keys of a battle. In menus the arrows move, Enter presses and Esc goes back." },
        { id = "picture", name = tr "Picture", sign = "screen", picture = "Lobby", rows = picture() },
        { id = "sound", name = tr "Sound", sign = "sound", picture = "Lobby", rows = sound() },
        { id = "voices", name = tr "Voices", sign = "mic", picture = "Lobby", rows = voices() },
        { id = "language", name = tr "Language", sign = "globe", picture = "Quarry", rows = language() },
    }
end
