namespace LastCamp.Game.Core;

/// <summary>The names of the events that concern everybody. Scripts use the same names; the arguments an event carries stand behind its name.</summary>
[AutoRegistLua]
public static class SystemEvent
{
    // Start-up, language and quality
    public const string PRELOAD_ONE_FINISH = nameof(PRELOAD_ONE_FINISH);
    public const string BATTLE_SERVER_READY = nameof(BATTLE_SERVER_READY);
    public const string LUA_INIT_COMPLETE = nameof(LUA_INIT_COMPLETE);
    public const string ON_LOCALIZATION = nameof(ON_LOCALIZATION);
    public const string ON_QUALITY_LEVEL_CHANGED = nameof(ON_QUALITY_LEVEL_CHANGED);
    public const string ON_QUALITY_CAMERA_TARGET_ORIGINAL_CHANGED = nameof(ON_QUALITY_CAMERA_TARGET_ORIGINAL_CHANGED);

    // Battle entry and loading
    public const string BATTLE_ON_SERVER_ANSWER = nameof(BATTLE_ON_SERVER_ANSWER); // int, int, int
    public const string BATTLE_ON_SERVER_DISCONNECT = nameof(BATTLE_ON_SERVER_DISCONNECT); // int, int
    public const string BATTLE_ON_ENTER = nameof(BATTLE_ON_ENTER);
    public const string BATTLE_ON_EXIT = nameof(BATTLE_ON_EXIT);
    public const string BATTLE_ON_LOADING_START = nameof(BATTLE_ON_LOADING_START);
    public const string BATTLE_ON_LOADING = nameof(BATTLE_ON_LOADING); // float
    public const string BATTLE_ON_LOADING_END = nameof(BATTLE_ON_LOADING_END);
    public const string BATTLE_ON_UNLOADING_START = nameof(BATTLE_ON_UNLOADING_START); // int
    public const string BATTLE_ON_UNLOADING = nameof(BATTLE_ON_UNLOADING); // float
    public const string BATTLE_ON_UNLOADING_END = nameof(BATTLE_ON_UNLOADING_END);

    // Characters
    public const string CHARACTER_ON_CREATE = nameof(CHARACTER_ON_CREATE); // int
    public const string CHARACTER_ON_DESTROY = nameof(CHARACTER_ON_DESTROY);
    public const string CHARACTER_BE_DEAD = nameof(CHARACTER_BE_DEAD); // int, int, 3D vector, rotation, string, int, bool
    public const string CHARACTER_ON_DEAD = nameof(CHARACTER_ON_DEAD); // int, int
    public const string CHARACTER_ON_HP_CHANGE = nameof(CHARACTER_ON_HP_CHANGE);
    public const string CHARACTER_ON_HURT = nameof(CHARACTER_ON_HURT); // int
    public const string CHARACTER_ON_ATTACK = nameof(CHARACTER_ON_ATTACK);
    public const string CHARACTER_ON_WEAPON_EQUIPE_BACK = nameof(CHARACTER_ON_WEAPON_EQUIPE_BACK); // int, int, float
    public const string CHARACTER_ON_WEAPON_BEFORE_DROP = nameof(CHARACTER_ON_WEAPON_BEFORE_DROP); // int, int, float
    public const string CHARACTER_ON_PICKUP_WEAPON = nameof(CHARACTER_ON_PICKUP_WEAPON); // int, 3D vector, rotation
    public const string CHARACTER_REVIVE_ACTIVE = nameof(CHARACTER_REVIVE_ACTIVE); // int
    public const string CHARACTER_ON_USEREQUIP_WEAPONSLOT = nameof(CHARACTER_ON_USEREQUIP_WEAPONSLOT); // int, object
    public const string CHARACTER_ON_NEAR_DEATH = nameof(CHARACTER_ON_NEAR_DEATH); // int, int, int, int
    public const string CHARACTER_ON_ENTER_DEAD = nameof(CHARACTER_ON_ENTER_DEAD); // player
    public const string CHARACTER_ON_KILLED = nameof(CHARACTER_ON_KILLED); // KillInfo
    public const string CHARACTER_ON_KNOCKDOWN = nameof(CHARACTER_ON_KNOCKDOWN); // int, int, int
    public const string CHARACTER_AFTER_KILLED = nameof(CHARACTER_AFTER_KILLED); // KillInfo
    public const string CHARACTER_GUN_FIRE = nameof(CHARACTER_GUN_FIRE); // int, int, bool, int
    public const string CHARACTER_GUN_STOP_FIRE = nameof(CHARACTER_GUN_STOP_FIRE); // int, int
    public const string CHARACTER_ON_NO_STAMINA = nameof(CHARACTER_ON_NO_STAMINA);

    // HUD, input and round display
    public const string HIDE_HUD_BUTTON = nameof(HIDE_HUD_BUTTON);
    public const string UI_BEGIN_NO_BATTLE_CTRL = nameof(UI_BEGIN_NO_BATTLE_CTRL); // bool
    public const string UI_BE_GOD_SHOW = nameof(UI_BE_GOD_SHOW); // buff
    public const string UI_CAMERA_FOCUS_TARGET = nameof(UI_CAMERA_FOCUS_TARGET);
    public const string UI_ON_RED_HP_SHOW = nameof(UI_ON_RED_HP_SHOW); // character data, bool
    public const string UI_HUD_ON_ROTATE_TOUCH_MOVE = nameof(UI_HUD_ON_ROTATE_TOUCH_MOVE); // 2D vector
    public const string UI_HUD_ON_ROTATE_TOUCH_STATE = nameof(UI_HUD_ON_ROTATE_TOUCH_STATE); // bool
    public const string UI_HUD_ON_JOYSTICK_MOVE = nameof(UI_HUD_ON_JOYSTICK_MOVE); // 2D vector, bool, double
    public const string UI_HUD_ON_JOYSTICK_UP = nameof(UI_HUD_ON_JOYSTICK_UP); // bool
    public const string UI_BAT_ON_SPRINT_STATE = nameof(UI_BAT_ON_SPRINT_STATE); // bool
    public const string KEY_INPUT_ONSPRINT_STATE = nameof(KEY_INPUT_ONSPRINT_STATE); // bool
    public const string KEY_INPUT_ONRELOAD_STATE = nameof(KEY_INPUT_ONRELOAD_STATE); // float; or int
    public const string UI_CROSSHAIR_STATE = nameof(UI_CROSSHAIR_STATE); // float
    public const string UI_CROSSHAIR_DOT_STATE = nameof(UI_CROSSHAIR_DOT_STATE);
    public const string UI_BAT_ON_Aiming = nameof(UI_BAT_ON_Aiming); // int
    public const string UI_BAT_ON_JUMP = nameof(UI_BAT_ON_JUMP); // int
    public const string UI_BAT_ON_Attack = nameof(UI_BAT_ON_Attack); // int, int
    public const string UI_BAT_PREVIEW_START = nameof(UI_BAT_PREVIEW_START); // float
    public const string UI_BAT_PREVIEW_CAMP_CHANGED = nameof(UI_BAT_PREVIEW_CAMP_CHANGED); // int
    public const string UI_BAT_PREVIEW_STOP = nameof(UI_BAT_PREVIEW_STOP);
    public const string UI_BAT_ON_ROUND_ENTER = nameof(UI_BAT_ON_ROUND_ENTER); // float
    public const string UI_BAT_ON_ROUND_START = nameof(UI_BAT_ON_ROUND_START); // float, float
    public const string UI_BAT_ON_ROUND_OVERTIME = nameof(UI_BAT_ON_ROUND_OVERTIME); // int, float, float, float
    public const string UI_BAT_ON_ROUND_STOPPED = nameof(UI_BAT_ON_ROUND_STOPPED);
    public const string UI_BAT_ON_ROUND_STOPPED_CANCEL_SLOWDOWN = nameof(UI_BAT_ON_ROUND_STOPPED_CANCEL_SLOWDOWN);
    public const string UI_ENTER_WATCHER = nameof(UI_ENTER_WATCHER); // int
    public const string UI_BAT_SHOW_BUFF_EFFECT = nameof(UI_BAT_SHOW_BUFF_EFFECT); // effect

    // Weapons, skills and aiming
    public const string ON_EQUIP_WEAPON = nameof(ON_EQUIP_WEAPON); // weapon, weapon, weapon, int, int
    public const string ON_SELECT_WEAPON = nameof(ON_SELECT_WEAPON); // int, int; or none
    public const string ON_LOCK_MOUSE = nameof(ON_LOCK_MOUSE);
    public const string ON_UNLOCK_MOUSE = nameof(ON_UNLOCK_MOUSE);
    public const string ON_StartUsingUltimateSkill = nameof(ON_StartUsingUltimateSkill);
    public const string ON_UsingUltimateSkill = nameof(ON_UsingUltimateSkill);
    public const string ON_UsingActiveSkill = nameof(ON_UsingActiveSkill);
    public const string ON_UltimateSkill_Change = nameof(ON_UltimateSkill_Change);
    public const string ON_WOLF_SKILL_REACTION = nameof(ON_WOLF_SKILL_REACTION); // int
    public const string ON_WOLF_SKILL_LEAVE = nameof(ON_WOLF_SKILL_LEAVE); // int
    public const string ON_SAUCER_SKILL_REACTION = nameof(ON_SAUCER_SKILL_REACTION); // chest box, int
    public const string IS_SAUCER_SKILL_USE = nameof(IS_SAUCER_SKILL_USE); // chest box, bool; or dead box, bool
    public const string ON_NEAR_CHESTBOX_CHANGE = nameof(ON_NEAR_CHESTBOX_CHANGE);
    public const string ON_ACTIVEWEAPON_CHANGED = nameof(ON_ACTIVEWEAPON_CHANGED); // gun, gun type; or none
    public const string ON_AIM_ON_IMMEDIATE = nameof(ON_AIM_ON_IMMEDIATE);
    public const string ON_AIM_STATE_CHANGED = nameof(ON_AIM_STATE_CHANGED); // bool, bool
    public const string ON_AIM_FORBID = nameof(ON_AIM_FORBID); // bool; or bool, bool

    // Hits and kills
    public const string ON_HIT_BY_ENEMY = nameof(ON_HIT_BY_ENEMY); // player
    public const string ON_HIT_BY_ENEMY_ALL_WP = nameof(ON_HIT_BY_ENEMY_ALL_WP); // player, bool
    public const string ON_HIT_ENEMY = nameof(ON_HIT_ENEMY); // bool
    public const string ON_HIT_GOD = nameof(ON_HIT_GOD);
    public const string ON_KILL_ENEMY = nameof(ON_KILL_ENEMY); // int, int, hit zone, bool; or int, int for a share in it
    public const string UI_ON_CROSS_COLOR_SHOW = nameof(UI_ON_CROSS_COLOR_SHOW); // int

    // Knock-down and rescue
    public const string ON_NEARDEATH_TEAMMATE_AROUND = nameof(ON_NEARDEATH_TEAMMATE_AROUND); // bool
    public const string ON_RESCUE_START = nameof(ON_RESCUE_START); // bool
    public const string ON_BERESCUED_STATE = nameof(ON_BERESCUED_STATE); // bool
    public const string ON_RESCUE_BROKEN = nameof(ON_RESCUE_BROKEN); // int, int, bool
    public const string ON_RESCUE_COMPLETE = nameof(ON_RESCUE_COMPLETE); // int, int
    public const string ON_RESCUE_SELF_COMPLETE = nameof(ON_RESCUE_SELF_COMPLETE);
    public const string ON_NEARDEATH_STATE = nameof(ON_NEARDEATH_STATE);

    // Nearby items and chests
    public const string UI_BAT_ON_KEYSTATE = nameof(UI_BAT_ON_KEYSTATE); // int, int, int
    public const string UI_ON_NEAR_ITEM_PICKUP = nameof(UI_ON_NEAR_ITEM_PICKUP); // object
    public const string ITEM_ON_PLAYER_TRIGGER = nameof(ITEM_ON_PLAYER_TRIGGER); // bool, item or weapon, item type, int, int; or bool, item, item type, int, int, bool
    public const string NEAR_CHEST_LIST_CHANGE = nameof(NEAR_CHEST_LIST_CHANGE); // int; or int, int
    public const string NEAR_ITEM_RECOMMEND = nameof(NEAR_ITEM_RECOMMEND); // item, item
    public const string ITEM_ON_CANPICKUP_WEAPON = nameof(ITEM_ON_CANPICKUP_WEAPON); // bool; or bool, item

    // Players
    public const string PLAYER_ENTER = nameof(PLAYER_ENTER); // int
    public const string PLAYER_EXIT = nameof(PLAYER_EXIT); // int
    public const string PLAYER_CONNECTED = nameof(PLAYER_CONNECTED); // int, int
    public const string PLAYER_DISCONNECTED = nameof(PLAYER_DISCONNECTED); // int, int

    // Battle logic phases
    public const string BATTLELOGIC_ON_BEGIN = nameof(BATTLELOGIC_ON_BEGIN); // int
    public const string BATTLELOGIC_ON_READYING = nameof(BATTLELOGIC_ON_READYING); // int
    public const string BATTLELOGIC_ON_START = nameof(BATTLELOGIC_ON_START); // int
    public const string BATTLELOGIC_ON_STOP = nameof(BATTLELOGIC_ON_STOP); // int
    public const string BATTLELOGIC_ON_END = nameof(BATTLELOGIC_ON_END); // int
    public const string BATTLELOGIC_ON_LOGIN = nameof(BATTLELOGIC_ON_LOGIN);

    // Rounds, camps and character selection
    public const string BATTLE_ROUND_ENTER = nameof(BATTLE_ROUND_ENTER); // RoundOptions
    public const string BATTLE_ROUND_START = nameof(BATTLE_ROUND_START);
    public const string BATTLE_ROUND_EXTRA_TIME = nameof(BATTLE_ROUND_EXTRA_TIME); // int
    public const string BATTLE_ROUND_END = nameof(BATTLE_ROUND_END); // int, int
    public const string BATTLE_ROUND_EXIT = nameof(BATTLE_ROUND_EXIT);
    public const string BATTLE_ROUND_CLIENT_READY = nameof(BATTLE_ROUND_CLIENT_READY); // int
    public const string BATTLE_CAMP_EXCHANGED = nameof(BATTLE_CAMP_EXCHANGED); // int, int, bool
    public const string BATTLE_ON_OPEN_ROLE_SELECTION_VIEW = nameof(BATTLE_ON_OPEN_ROLE_SELECTION_VIEW); // int
    public const string BATTLE_ON_CLOSE_ROLE_SELECTION_VIEW = nameof(BATTLE_ON_CLOSE_ROLE_SELECTION_VIEW);
    public const string BATTLE_ON_PLAYER_CHARACTER_SELECTED = nameof(BATTLE_ON_PLAYER_CHARACTER_SELECTED); // int, int, bool

    // Battle network
    public const string BATTLE_NET_CONNECTED = nameof(BATTLE_NET_CONNECTED);
    public const string BATTLE_NET_RECONNECTING = nameof(BATTLE_NET_RECONNECTING);
    public const string BATTLE_NET_DISCONNECTED = nameof(BATTLE_NET_DISCONNECTED);
    public const string BATTLE_NET_SILENT = nameof(BATTLE_NET_SILENT); // bool
    public const string BATTLE_SYNC_KILL_TIMES = nameof(BATTLE_SYNC_KILL_TIMES); // int

    // Settings, panels, replays and tips
    public const string ON_SETTING_UPDATE = nameof(ON_SETTING_UPDATE);
    public const string OPEN_HUD_BATPANEL = nameof(OPEN_HUD_BATPANEL);
    public const string ON_KILLACHIEVEMENT = nameof(ON_KILLACHIEVEMENT); // list of ints
    public const string ON_CHANGE_WEAPON_SLOT = nameof(ON_CHANGE_WEAPON_SLOT); // bool; or none
    public const string ON_DEAD_REPLAY_BEGIN = nameof(ON_DEAD_REPLAY_BEGIN);
    public const string ON_DEAD_REPLAY_END = nameof(ON_DEAD_REPLAY_END); // bool
    public const string ON_SHOW_TIPS = nameof(ON_SHOW_TIPS); // string
    public const string ON_SIGN_TIPS = nameof(ON_SIGN_TIPS); // 3D vector, int, int, int, int; or 3D vector, int, int, int, int, int

    // Safe zone
    public const string ON_POISON_CIRCLE_BEGIN = nameof(ON_POISON_CIRCLE_BEGIN); // int
    public const string ON_POISON_CIRCLE_OCCUR = nameof(ON_POISON_CIRCLE_OCCUR); // int, int
    public const string ON_POISON_CIRCLE_CREATE = nameof(ON_POISON_CIRCLE_CREATE); // int, int
    public const string ON_POISON_CIRCLE_SHRINK_START = nameof(ON_POISON_CIRCLE_SHRINK_START); // int, int
    public const string ON_POISON_CIRCLE_SHRINKING = nameof(ON_POISON_CIRCLE_SHRINKING); // int
    public const string ON_POISON_CIRCLE_SHRINK_END = nameof(ON_POISON_CIRCLE_SHRINK_END); // int, int
    public const string ON_POISON_CIRCLE_END = nameof(ON_POISON_CIRCLE_END); // int

    // Snapshots
    public const string ON_SYNC_SNAP_SHOT_CREATE_ALL_FRAME = nameof(ON_SYNC_SNAP_SHOT_CREATE_ALL_FRAME);

    // Air-ship commands
    public const string CMD_AIR_SHIP_CREATE = "ACTION_DO_AIR_SHIP_CREATE"; // 3D vector, 3D vector, float
    public const string CMD_AIR_SHIP_PLAYER_BOARD = "ACTION_DO_AIR_SHIP_PLAYER_BOARD"; // int, int
    public const string CMD_SHIP_PLAYER_REMOVED = "ACTION_DO_SHIP_PLAYER_REMOVED"; // int
    public const string CMD_SHIP_DESTROY = "ACTION_DO_SHIP_DESTROY";

    // Air ship and air drops
    public const string ON_AIR_SHIP_CREATE = nameof(ON_AIR_SHIP_CREATE);
    public const string ON_AIR_SHIP_PLAYER_BOARD = nameof(ON_AIR_SHIP_PLAYER_BOARD);
    public const string ON_AIR_SHIP_PLAYER_REMOVED = nameof(ON_AIR_SHIP_PLAYER_REMOVED); // int, int
    public const string ON_AIR_SHIP_DESTROY = nameof(ON_AIR_SHIP_DESTROY);
    public const string ON_AIR_SHIP_MOVE_FINISHED = nameof(ON_AIR_SHIP_MOVE_FINISHED);
    public const string ON_AIR_SHIP_PARACHUTING_START = nameof(ON_AIR_SHIP_PARACHUTING_START);
    public const string ON_AIR_SHIP_PARACHUTING_END = nameof(ON_AIR_SHIP_PARACHUTING_END);
    public const string ON_AIR_DROP_CREATE = nameof(ON_AIR_DROP_CREATE); // 3D vector
    public const string ON_AIR_DROP_SHIP__CREATE = nameof(ON_AIR_DROP_SHIP__CREATE);
    public const string ON_AIR_DROP_SHIP__DESTROY = nameof(ON_AIR_DROP_SHIP__DESTROY);

    // Parachuting
    public const string ON_PARACHUTING_ENABLE = nameof(ON_PARACHUTING_ENABLE); // bool
    public const string ON_BREAKFOLLOW_ENABLE = nameof(ON_BREAKFOLLOW_ENABLE); // bool
    public const string ON_CHANGE_PARACHUTE_LEADER = nameof(ON_CHANGE_PARACHUTE_LEADER);
    public const string ON_AIR_STATE = nameof(ON_AIR_STATE); // bool
    public const string ON_PARACHUTINGMODE_CHANGE = nameof(ON_PARACHUTINGMODE_CHANGE);

    // Ravlen buffs
    public const string ON_OPEN_RAVLEN_BUFF = nameof(ON_OPEN_RAVLEN_BUFF);
    public const string ON_RAVLEN_BUFF_GENERATED = nameof(ON_RAVLEN_BUFF_GENERATED);
    public const string ON_RAVLEN_BUFF_ROUND = nameof(ON_RAVLEN_BUFF_ROUND); // int
    public const string ON_RAVLEN_BUFF_UPGRADE = nameof(ON_RAVLEN_BUFF_UPGRADE);
    public const string ON_RAVLEN_BUFF_ROUNDTIME_SYNC = nameof(ON_RAVLEN_BUFF_ROUNDTIME_SYNC);
    public const string ON_RAVLEN_BUFF_REFRESH = nameof(ON_RAVLEN_BUFF_REFRESH);
    public const string ON_RAVLEN_BUFF_TIMESTART = nameof(ON_RAVLEN_BUFF_TIMESTART);
    public const string ON_RAVLEN_BUFF_UI_EFFECT = nameof(ON_RAVLEN_BUFF_UI_EFFECT); // int, int; or int, int, bool

    // Item use
    public const string ON_USE_ITEM_BEGIN = nameof(ON_USE_ITEM_BEGIN); // int, float; or int
    public const string ON_USE_ITEM_COMPLETED = nameof(ON_USE_ITEM_COMPLETED); // battle item
    public const string ON_USE_ITEM_CANCELLED = nameof(ON_USE_ITEM_CANCELLED);

    // Watching, bag and armour
    public const string ON_WATCHING = nameof(ON_WATCHING);
    public const string ON_OPEN_BAG = nameof(ON_OPEN_BAG);
    public const string ON_ARMOR_CHANGED = nameof(ON_ARMOR_CHANGED); // int
    public const string ON_OTHER_ARMOR_CHANGE = nameof(ON_OTHER_ARMOR_CHANGE); // int
    public const string ON_HELMET_CHANGED = nameof(ON_HELMET_CHANGED);
    public const string ON_TEAMMATE_CHANGE_ARMOR = nameof(ON_TEAMMATE_CHANGE_ARMOR); // int
    public const string ON_UPDATE_BAG = nameof(ON_UPDATE_BAG);
    public const string ON_BAG_TAKE_ITEM = nameof(ON_BAG_TAKE_ITEM); // int, int
    public const string ON_BAG_TAKE_ITEM2 = nameof(ON_BAG_TAKE_ITEM2); // int, int
    public const string ON_BAG_UPDATE_FRAGMENT = nameof(ON_BAG_UPDATE_FRAGMENT);
    public const string ON_BAG_UPDATE_RAVLEN = "ON_BAG_UPDATE_Ravlen";
    public const string ON_BAG_DROP_ITEM = nameof(ON_BAG_DROP_ITEM); // bool; or none
    public const string ON_BAG_USE_ITEM = nameof(ON_BAG_USE_ITEM); // int, int; or none
    public const string ON_PRESS_USE_ITEM = nameof(ON_PRESS_USE_ITEM); // bool
    public const string ON_UPDATE_FAST_USE_ITEM = nameof(ON_UPDATE_FAST_USE_ITEM);
    public const string ON_REPLAYE_HELMET_CHANGE = nameof(ON_REPLAYE_HELMET_CHANGE);
    public const string ON_REPLAYE_BAGPART = nameof(ON_REPLAYE_BAGPART);

    // Accessories, battle coins and Ravlen items
    public const string ON_ACCESSORIES_CHANGE = nameof(ON_ACCESSORIES_CHANGE); // int, int; or int, int, bool
    public const string ON_GAIN_BATTLE_COIN = nameof(ON_GAIN_BATTLE_COIN); // int, int, int
    public const string ON_SPEND_BATTLE_COIN = nameof(ON_SPEND_BATTLE_COIN);
    public const string ON_RAVLEN_ITEM_UPDATE = nameof(ON_RAVLEN_ITEM_UPDATE); // bool; or bool, item
    public const string ON_RAVLEN_ITEM_ISFULL = nameof(ON_RAVLEN_ITEM_ISFULL); // item
    public const string ON_DEPOSE_RAVLEN = nameof(ON_DEPOSE_RAVLEN);

    // Zone, map, footsteps, revenge and revive
    public const string ON_INIT_ZONE = nameof(ON_INIT_ZONE);
    public const string ON_OPEN_MINI_MAP = nameof(ON_OPEN_MINI_MAP);
    public const string ON_PLAY_FOOTSTEP = nameof(ON_PLAY_FOOTSTEP); // player
    public const string ON_SHOW_SELECT_REVENGE = nameof(ON_SHOW_SELECT_REVENGE); // bool; or bool, list of items, int
    public const string ON_SHOW_MINIMAP_CHOOSE_POINT = nameof(ON_SHOW_MINIMAP_CHOOSE_POINT); // int, int
    public const string ON_ATTACK_SIGN = nameof(ON_ATTACK_SIGN); // int
    public const string ON_REVENGE_SUCCESS = nameof(ON_REVENGE_SUCCESS); // bool
    public const string ON_REVENGE_FAIL = nameof(ON_REVENGE_FAIL); // bool
    public const string ON_TEAMMATE_HELP_REVIVE = nameof(ON_TEAMMATE_HELP_REVIVE); // int

    // In-battle shop
    public const string ON_BUY_SHOP_ITEM = nameof(ON_BUY_SHOP_ITEM); // int
    public const string ON_BUY_FILL = nameof(ON_BUY_FILL);
    public const string ON_OPEN_STERY_STORE = nameof(ON_OPEN_STERY_STORE);

    // Miscellaneous battle
    public const string ON_MOVEPART_CHANGE = nameof(ON_MOVEPART_CHANGE);
    public const string ON_CHANGE_GRENADE = nameof(ON_CHANGE_GRENADE); // bool
    public const string ON_HIDE_NEAR_AREA = nameof(ON_HIDE_NEAR_AREA);
    public const string ON_TEACH_CREATE_ENEMY = nameof(ON_TEACH_CREATE_ENEMY);

    // Downloads, scanning, skill weapons, login, voice messages and tracking
    public const string ON_ASSET_DOWNLOADING = nameof(ON_ASSET_DOWNLOADING); // int, double, double, string
    public const string ON_ASSET_DOWNLOAD_COMPLETE = nameof(ON_ASSET_DOWNLOAD_COMPLETE); // int, bool, bool, string
    public const string ON_QRCODE_SCAN_SUCCESS = nameof(ON_QRCODE_SCAN_SUCCESS); // string
    public const string ON_EQUIP_SKILL_WEAPON = nameof(ON_EQUIP_SKILL_WEAPON); // bool
    public const string ON_LOGIN_CALLBACK = nameof(ON_LOGIN_CALLBACK); // string, string, string, string, string
    public const string ON_SKILL_FORBIDDEN = nameof(ON_SKILL_FORBIDDEN);
    public const string ON_REVICE_AUDIO_MESSAGE = nameof(ON_REVICE_AUDIO_MESSAGE); // unsigned 64-bit int
    public const string ON_SEND_EVENT_TARCKING = nameof(ON_SEND_EVENT_TARCKING); // int

    // Voice chat
    public const string ON_TALK_JOIN_CHANNEL = nameof(ON_TALK_JOIN_CHANNEL); // string, bool
    public const string ON_TALK_LEAVE_CHANNEL = nameof(ON_TALK_LEAVE_CHANNEL); // string, bool
    public const string ON_TALK_USER_CHANGE = nameof(ON_TALK_USER_CHANGE);
    public const string ON_TALK_USER_VOICE_CHANGE = nameof(ON_TALK_USER_VOICE_CHANGE); // string, bool
    public const string ON_TALK_USER_LISTENING_CHANGED = "ON_TALK_USER_VOICE_CHANGE";
    public const string ON_TALK_MICROPHONE_PERMISSION = nameof(ON_TALK_MICROPHONE_PERMISSION); // bool
    public const string ON_TALK_MICROPHONE_MUTE = nameof(ON_TALK_MICROPHONE_MUTE); // bool
    public const string ON_TALK_MICROPHONE_VOLUME = nameof(ON_TALK_MICROPHONE_VOLUME); // string, int, int
    public const string ON_TALK_SPEAKER_MUTE = nameof(ON_TALK_SPEAKER_MUTE); // bool
    public const string ON_TALK_MICROPHONE_USE_WHITE_LIST_CHANGED = nameof(ON_TALK_MICROPHONE_USE_WHITE_LIST_CHANGED); // bool
    public const string ON_TALK_SPEAKER_USE_WHITE_LIST_CHANGED = nameof(ON_TALK_SPEAKER_USE_WHITE_LIST_CHANGED); // bool

    // Kill leader and record items
    public const string ON_KILL_KING_CHANGE = nameof(ON_KILL_KING_CHANGE);
    public const string ON_RECORD_ITEM_CHANGE = nameof(ON_RECORD_ITEM_CHANGE);
}
