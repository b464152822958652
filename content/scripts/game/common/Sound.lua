-- What is heard around the battles, and how loud the player wants things. Widgets and battles sound by themselves.
Sound = {}

local FULL, RESULT_SECONDS = 100, 7.5

local changes = 0

-- Squared, so that the middle of a slider sounds like half.
local function volume(setting)
    local share = setting.get() / FULL
    return share * share
end

function Sound.applyVolumes()
    local all = volume(SettingService.allSound)
    SoundManager.SetVolumeParameter(SoundType.music, all * volume(SettingService.music))
    SoundManager.SetVolumeParameter(SoundType.amb, all * volume(SettingService.surroundings))
    SoundManager.SetVolumeParameter(SoundType.sfx, all * volume(SettingService.effects))
    SoundManager.SetVolumeParameter(SoundType.voc, all * volume(SettingService.effects))
end

local function play(bank, event) SoundManager.Play(bank, event, nil) end

function Sound.click() play(SoundConst.Bank_UI, "Play_Click") end
function Sound.back() play(SoundConst.Bank_UI, "Play_Back") end
function Sound.refuse() play(SoundConst.Bank_UI, "Play_Error") end

local function stopMusic()
    changes = changes + 1
    play(SoundConst.Bank_Music, SoundConst.Event_StopMusic)
end

local function enterCamp()
    play(SoundConst.Bank_Music, "Play_Music_Lobby")
    play(SoundConst.Bank_BGM_Wind, "Play_amb_Lobby")
end

local function leaveCamp()
    stopMusic()
    play(SoundConst.Bank_BGM_Wind, "Stop_amb_Lobby")
end

-- The tune for the end of a battle; the camp's own follows unless the next battle has begun.
function Sound.result(won)
    stopMusic()
    play(SoundConst.Bank_Music, won and "Play_Music_Victory" or "Play_Music_Defeat")
    local mine = changes
    ScriptTween.NoneTo(GameMain.Instance.Node, RESULT_SECONDS):OnComplete(function()
        if mine == changes then enterCamp() end
    end)
end

function Sound.start()
    Sound.applyVolumes()
    enterCamp()
    EventManager.add(SystemEvent.BATTLE_ON_LOADING_END, Sound, leaveCamp)
    EventManager.add(SystemEvent.BATTLE_ON_UNLOADING_END, Sound, enterCamp)
end
