// Bare faces of classes that are not there yet, with what is called on them. Each goes when the class comes.
#pragma warning disable CA1822, CS9113, CS0067, CS0169
namespace LastCamp.Game.Combat
{
    public class SteryShopPart { public Character char_ = null!; }
}

namespace LastCamp.Game.Buffs
{
    public class RavlenPart
    {
        public void Init(Character chars) { }
        public void SynUpdate(bool isSyn) { }
        public void SetMultiScopeFall(bool isBool) { }
        public void Reset() { }
        public void Release() { }
    }
}

namespace LastCamp.Game.World
{
    public class ParachutingManager { public static ParachutingManager? Instance => Peer.Current.Find<ParachutingManager>(); public bool Parachutable; }
}

namespace LastCamp.Game.Battle
{
    public enum BattlePhase { None, Waiting, Prepare, Battle, Finished, Exited }
    public class BattleManager { public static BattleManager? Instance => Peer.Current.Find<BattleManager>(); public BattlePhase BattlePhase; }
    public static class GameHelper { public static int AddCombo(int pvpId) => 1; }
    public static class BattleData
    {
        public static PlayerBattleInfo? GetPlayerByPvpId(int pvpId) => null;
        public static void AddMoveDistance(int pvpId, V3 dic) { }
        public static void AddDamageCount(int pvpId, int value) { }
    }
    public class PlayerBattleInfo
    {
        public int Camp, DiedTimes, KillDownCount, atkDownPvpId, atkDownWeaponId, atkDownDistance;
        public int AutoAimmingHelp, ShowLeftFireBtn, ScopeAimmingMode, meleeAttackAutoFaceMode;
        public bool ScopeAimmingFireImm, ShotGun_DownFire, SR_DownFire, LockedForwardMove;
        public GameEnum.FireMode AR_FireMode, DMR_FireMode, SR_FireMode, LMG_FireMode, SMG_FireMode, ShotGun_FireMode, Special_FireMode,
            Launchers_FireMode, Pistol_FireMode;
        public void AddHeadShotCount(int count) { }
    }
}

namespace LastCamp.Game.Platform
{
    public enum CommonSoundType { CommonSoundType_Kill = 2, CommonSoundType_KillHead = 3, CommonSoundType_Dead = 4, CommonSoundType_Breathe = 5 }
    public static class SoundManager
    {
        public static void PlaySound(int id, Node? at, bool isMe) { }
        public static void PlayBattleCommonSound(CommonSoundType type, Node? at) { }
        public static void PlayVoice(int charId, GameEnum.CharacterVoice voice, Node? at) { }
        public static void PlayUltimateSkillAvaliable(int charId) { }
        public static void SetHeartbeatState(bool isHealthy) { }
        public static void SwitchLanguage() { }
    }
}

namespace LastCamp.Game.FrameSync
{
    public interface ISyncObj { int SyncID { get; set; } }
    public class CmdEvtBase;
    public class CmdEvt_Joy_Move : CmdEvtBase { public bool isPointMove, resetMoveByList; }
    public class CmdPart
    {
        public void Init(Player? chars) { }
        public void Reset() { }
        public void Release() { }
        public void On_Joy_Move(V3 pos, bool isDash, bool isPointMove, float JoyAngle, bool resetMoveByList) { }
        public void On_Joy_Up(bool chkDashing) { }
        public void On_Sync_Pos(bool isServerSync) { }
        public void Do_On_Hurt() { }
    }
    public class NetSyncPart(Character owner) { public const int UPDATE_FRAME_GAP = 4; public void Release() { } }
    public class SyncClientGameFrame { public static SyncClientGameFrame? Instance => null; public void SendBattleCmd(V3 curPos) { } }
    public class SyncServerGameFrame { public static SyncServerGameFrame? Instance => null; public void addDeadDamageCmd(SynHurtInfo synInfo, int pvpId, bool isMultiScope, float SwimmingDeadHeight) { } }
    public static class SyncDeadReplay { public static bool isDeadRePlay => false; public static bool isBeginToDeadPlay() => false; }
}

namespace LastCamp.Game.Controls
{
    public class Controller : PoolObj { public virtual void init(Character character) { } }
    public class CtrlManager { public static CtrlManager? Instance => null; public Controller? getController(GameEnum.CtrlType type) => null; }
    public class CameraCtrl : Component { public Node? target; public float targetFocusHeight; public void init(Character player) { } }
    public class CameraManager
    {
        public static CameraManager? Instance => null;
        public Character? target;
        public int targetCamp;
        public Node? mainCameraTrans;
        public bool isTargetPlayerTeam(int campId) => false;
        public V3 GetUIpos(V3 pos) => default;
    }
    public class InputSetting
    {
        public static InputSetting Instance => Peer.Current.Get<InputSetting>();
        public bool NeedShowDamgeText;
        public int GetBaseSettingById(int id) => 0;
        public GameEnum.FireMode GetFireModeByGunType(GameEnum.Weapon_GunType type) => GameEnum.FireMode.DirectFire;
    }
}

namespace LastCamp.Game.Objects
{
    public partial class Player : Character { public CameraCtrl? cameraCtrl; public BagPart GetBagPart() => new(); public void InitPlayerBattleInfo() { } }
    public abstract class State<T> where T : class { public abstract bool CanDoAction(string ActionLabel); }
    public class StateMachine<T>(T owner) where T : class
    {
        public int GetCurStateID() => 1;
        public State<T>? GetCurState() => null;
        public void ChangeState(int nStateID, object? param, bool EnterCheck) { }
        public void UnRegisterAllState() { }
        public void Update() { }
    }
    public static class CharStates { public static void Register(StateMachine<Character> machine) { } }
    public class SignPart { public void Init(Character c) { } public void Reset() { } }
}

namespace LastCamp.Game.Actions.Framework
{
}

namespace LastCamp.Game.Animation
{
    public class AnimatorIK : Component { public void init(Character c, Action<int> onIK) { } }
}

namespace LastCamp.Game.Bots
{
    public class PatrolPosDisplay : Component { public PatrolPosDisplay? nextPos, beforePos; }
    public static class NavMeshSceneInstance
    {
        public static void FindWay(List<V3> output, V3 realFrom, V3 realTo, bool fullpath, int maxTimes, bool sampleClosestPoint, float sampleDistance, bool forceAddFinalPoint) { }
    }
}

namespace LastCamp.Game.World
{
    public sealed partial class ObjManager { public EffectBase CreatEffectById(int effectId, Node? obj, GameEnum.EffectType type, bool setActive) => new(); }
}
