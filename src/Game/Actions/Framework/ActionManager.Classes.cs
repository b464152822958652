/*
 * Fills the tables of coded actions while the manager is constructed, before an authored action
 * can be added. A row goes through Register, which takes the label from the class name and looks
 * up an id under that name, then through registerClass, which stores the class with its layer and
 * priority and claims the id. GetAction later finds the class by label and copies layer and
 * priority onto the instance. A coded row wins there over an authored definition of the same
 * label.
 */
namespace LastCamp.Game.Actions.Framework;

public sealed partial class ActionManager
{
    const int Base = GameEnum.ActionLayer.BaseLayer, Up = GameEnum.ActionLayer.UpLayer, Add = GameEnum.ActionLayer.AddLayer;
    const int Free = GameEnum.CancelPriority.Stand_Move_Null, Normal = GameEnum.CancelPriority.NormalAction;
    const int Skill = GameEnum.CancelPriority.SkillAction, Never = GameEnum.CancelPriority.CantDoAnyAction;

    /// <summary>
    /// All coded actions; the class bears the label's name, and so does the id. The order gives ids to the last six, so new rows go to the end.
    /// </summary>
    void initClass()
    {
        // A 0 asks for the next free id, so this label takes 1000 and the rows without an enum id
        // follow from 1001.
        addActionIDtoDic(GameEnum.ActionLabel.Null, 0);
        Register<Attack>(Base, Normal);
        // GetAction falls back to this row for an unknown label; without it that lookup would
        // throw.
        Register<Stand>(Base, Free);
        Register<Run>(Base, Free);
        Register<Dash>(Base, Free);
        Register<Jump>(Base, Free);
        Register<DoubleJump>(Base, Free);
        Register<Roll>(Base, Skill);
        Register<Sliding>(Base, Skill);
        Register<WallRun>(Base, Free);
        Register<WallRunExit>(Base, Free);
        Register<Grappling>(Base, Skill);
        Register<Parachuting>(Base, Skill);
        Register<ParachutingFollow>(Base, Skill);
        Register<Crouch>(Base, Free);
        Register<CrouchWalk>(Base, Free);
        Register<CrouchRun>(Base, Free);
        Register<Ladder>(Base, Free);
        Register<LadderMove>(Base, Free);
        Register<BraceClimbUp>(Base, Free);
        Register<Swimming>(Base, Free);
        Register<SwimmingMove>(Base, Free);
        Register<SwimmingSlowMove>(Base, Free);
        Register<NearDeath>(Base, Free);
        Register<NearDeathMove>(Base, Free);
        Register<Rescue>(Base, Free);
        Register<BeRescued>(Base, Free);
        Register<RescueSelf>(Base, Free);
        Register<Walk>(Base, Free);
        Register<PickUp>(Base, Free);
        Register<Display>(Base, Free);
        Register<Hurt>(Base, Normal);
        Register<HurtUp>(Base, Normal);
        Register<HurtLie>(Base, Normal);
        Register<StandUp>(Base, Normal);
        Register<Dead>(Base, Never);
        Register<UpIdle>(Up, Free);
        Register<DropItem>(Up, Free);
        Register<ChangeWeapon>(Up, Skill);
        Register<Aiming>(Up, Normal);
        Register<ScopeAiming>(Up, Normal);
        Register<Reloading>(Up, Normal);
        Register<UseGrapple>(Up, Skill);
        Register<PullingPlug>(Up, Normal);
        // Type.Name leaves out the qualifier, so the label is plain "UseItem" and finds id 34.
        Register<Library.UseItem>(Up, Normal);
        Register<UseGrenade>(Up, Normal);
        Register<UpAttack>(Up, Normal);
        Register<UpLayerPickup>(Up, Free);
        Register<AddIdle>(Add, Free);
        // From here on BaseActionId has no matching names: ids run from 1001 for ItemDefault to
        // 1006 for CmdAction. A row put in between would shift those after it.
        Register<ItemDefault>(Base, Free);
        Register<ItemDrop>(Base, Free);
        Register<BatBuildingDefault>(Base, Free);
        Register<BatBoxAirDrop>(Base, Free);
        Register<SpecialObjDefault>(Base, Free);
        Register<CmdAction>(Base, Free);
    }

    /// <summary>Puts a class behind a label; a later registration replaces it, but not the label's id.</summary>
    public void registerClass<T>(string label, int layer, int cancelPriority, int id) where T : ActionBase, new()
    {
        ObjectFactory.Register<T>();
        coded[label] = new CodedAction(typeof(T), layer, cancelPriority);
        addActionIDtoDic(label, id);
    }

    /// <summary>
    /// The name must match a BaseActionId member in case too; otherwise 0 is passed on and the
    /// label gets a running number.
    /// </summary>
    void Register<T>(int layer, int cancelPriority) where T : ActionBase, new() =>
        registerClass<T>(typeof(T).Name, layer, cancelPriority, Enum.TryParse(typeof(T).Name, out GameEnum.BaseActionId id) ? (int)id : 0);
}
