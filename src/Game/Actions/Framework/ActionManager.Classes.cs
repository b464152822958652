namespace LastCamp.Game.Actions.Framework;

public sealed partial class ActionManager
{
    const int Base = GameEnum.ActionLayer.BaseLayer, Up = GameEnum.ActionLayer.UpLayer, Add = GameEnum.ActionLayer.AddLayer;
    const int Free = GameEnum.CancelPriority.Stand_Move_Null, Normal = GameEnum.CancelPriority.NormalAction;
    const int Skill = GameEnum.CancelPriority.SkillAction, Never = GameEnum.CancelPriority.CantDoAnyAction;

    /// <summary>
    /// All coded actions; the class bears the label's name. The order gives the last six their ids, so new rows go to the end.
    /// </summary>
    void initClass()
    {
        addActionIDtoDic(GameEnum.ActionLabel.Null, 0);
        Register<Attack>(Base, Normal, GameEnum.BaseActionId.Attack);
        Register<Stand>(Base, Free, GameEnum.BaseActionId.Stand);
        Register<Run>(Base, Free, GameEnum.BaseActionId.Run);
        Register<Dash>(Base, Free, GameEnum.BaseActionId.Dash);
        Register<Jump>(Base, Free, GameEnum.BaseActionId.Jump);
        Register<DoubleJump>(Base, Free, GameEnum.BaseActionId.DoubleJump);
        Register<Roll>(Base, Skill, GameEnum.BaseActionId.Roll);
        Register<Sliding>(Base, Skill, GameEnum.BaseActionId.Sliding);
        Register<WallRun>(Base, Free, GameEnum.BaseActionId.WallRun);
        Register<WallRunExit>(Base, Free, GameEnum.BaseActionId.WallRunExit);
        Register<Grappling>(Base, Skill, GameEnum.BaseActionId.Grappling);
        Register<Parachuting>(Base, Skill, GameEnum.BaseActionId.Parachuting);
        Register<ParachutingFollow>(Base, Skill, GameEnum.BaseActionId.ParachutingFollow);
        Register<Crouch>(Base, Free, GameEnum.BaseActionId.Crouch);
        Register<CrouchWalk>(Base, Free, GameEnum.BaseActionId.CrouchWalk);
        Register<CrouchRun>(Base, Free, GameEnum.BaseActionId.CrouchRun);
        Register<Ladder>(Base, Free, GameEnum.BaseActionId.Ladder);
        Register<LadderMove>(Base, Free, GameEnum.BaseActionId.LadderMove);
        Register<BraceClimbUp>(Base, Free, GameEnum.BaseActionId.BraceClimbUp);
        Register<Swimming>(Base, Free, GameEnum.BaseActionId.Swimming);
        Register<SwimmingMove>(Base, Free, GameEnum.BaseActionId.SwimmingMove);
        Register<SwimmingSlowMove>(Base, Free, GameEnum.BaseActionId.SwimmingSlowMove);
        Register<NearDeath>(Base, Free, GameEnum.BaseActionId.NearDeath);
        Register<NearDeathMove>(Base, Free, GameEnum.BaseActionId.NearDeathMove);
        Register<Rescue>(Base, Free, GameEnum.BaseActionId.Rescue);
        Register<BeRescued>(Base, Free, GameEnum.BaseActionId.BeRescued);
        Register<RescueSelf>(Base, Free, GameEnum.BaseActionId.RescueSelf);
        Register<Walk>(Base, Free, GameEnum.BaseActionId.Walk);
        Register<PickUp>(Base, Free, GameEnum.BaseActionId.PickUp);
        Register<Display>(Base, Free, GameEnum.BaseActionId.Display);
        Register<Hurt>(Base, Normal, GameEnum.BaseActionId.Hurt);
        Register<HurtUp>(Base, Normal, GameEnum.BaseActionId.HurtUp);
        Register<HurtLie>(Base, Normal, GameEnum.BaseActionId.HurtLie);
        Register<StandUp>(Base, Normal, GameEnum.BaseActionId.StandUp);
        Register<Dead>(Base, Never, GameEnum.BaseActionId.Dead);
        Register<UpIdle>(Up, Free, GameEnum.BaseActionId.UpIdle);
        Register<DropItem>(Up, Free, GameEnum.BaseActionId.DropItem);
        Register<ChangeWeapon>(Up, Skill, GameEnum.BaseActionId.ChangeWeapon);
        Register<Aiming>(Up, Normal, GameEnum.BaseActionId.Aiming);
        Register<ScopeAiming>(Up, Normal, GameEnum.BaseActionId.ScopeAiming);
        Register<Reloading>(Up, Normal, GameEnum.BaseActionId.Reloading);
        Register<UseGrapple>(Up, Skill, GameEnum.BaseActionId.UseGrapple);
        Register<PullingPlug>(Up, Normal, GameEnum.BaseActionId.PullingPlug);
        Register<UseItem>(Up, Normal, GameEnum.BaseActionId.UseItem);
        Register<UseGrenade>(Up, Normal, GameEnum.BaseActionId.UseGrenade);
        Register<UpAttack>(Up, Normal, GameEnum.BaseActionId.UpAttack);
        Register<UpLayerPickup>(Up, Free, GameEnum.BaseActionId.UpLayerPickup);
        Register<AddIdle>(Add, Free, GameEnum.BaseActionId.AddIdle);
        Register<ItemDefault>(Base, Free, 0);
        Register<ItemDrop>(Base, Free, 0);
        Register<BatBuildingDefault>(Base, Free, 0);
        Register<BatBoxAirDrop>(Base, Free, 0);
        Register<SpecialObjDefault>(Base, Free, 0);
        Register<CmdAction>(Base, Free, 0);
    }

    /// <summary>Puts a class behind a label; a later registration replaces it, but not the label's id.</summary>
    public void registerClass<T>(string label, int layer, int cancelPriority, int id) where T : ActionBase, new()
    {
        ObjectFactory.Register<T>();
        coded[label] = new CodedAction(typeof(T), layer, cancelPriority);
        addActionIDtoDic(label, id);
    }

    void Register<T>(int layer, int cancelPriority, GameEnum.BaseActionId id) where T : ActionBase, new() =>
        registerClass<T>(typeof(T).Name, layer, cancelPriority, (int)id);
}
