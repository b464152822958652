/*
 * Keeps two sword fighters striking each other and demands that the running battle makes no
 * garbage. Two timelines that differ only in label are authored with the same events, then the
 * local Fight drives both fighters by hand, frame after frame. A first run of 200 frames fills
 * pools and caches, so the second run of 1000 measures the steady state alone. Errors logged on
 * the way fail the test too, since a fight that broke down early could also allocate nothing.
 */
namespace LastCamp.Game.Tests.Actions;

public class AllocationTests
{
    /// <summary>Two players strike each other in turn, with everything a timeline does on the way, and no frame makes garbage.</summary>
    [Fact]
    public void A_fight_allocates_nothing()
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        string events = """
            <E time="0" eventName="PlayAni" isDuration="true" length="0.5"><int name="aniLayer" value="0"/><string name="aniName" value="Slash"/><float name="startTime" value="0"/>
              <float name="speed" value="1"/><float name="blendTime" value="0"/><int name="loop" value="1"/><bool name="dontRePlaySameAni" value="false"/></E>
            <E time="0" eventName="EvtCharOnJoyMove" isDuration="false"><bool name="changeDir" value="true"/><bool name="chkToStartMove" value="false"/><bool name="setAniPosXY" value="true"/>
              <int name="isNoDashGoToFrame" value="-1"/><int name="isDashGoToFrame" value="-1"/><bool name="checkTargetCamOffset" value="true"/></E>
            <E time="0.1" eventName="FaceToCameraFocus" isDuration="true" length="0.2"/>
            <E time="0.1" eventName="HideHudBtn" isDuration="true" length="0.2"><bool name="hideAimBtn" value="true"/><bool name="hideCgWeaponBtn" value="true"/>
              <bool name="hideReloadBtn" value="true"/><bool name="hideWeaponBtn" value="true"/></E>
            <E time="0.2" eventName="CancelPriority" isDuration="false"><int name="cancelPriority" value="0"/></E>
            """;
        // Nine frames is longer than the six between two starts, so each start breaks off a
        // running action. PlayAni lasts 0.5 s, 7.5 frames at 15 a second, and is cut as well.
        Stage.Author("Slash", 9, events);
        Stage.Author("Slice", 9, events);
        MeleeHitTests.Records("Slash").effectId = 0;
        MeleeHitTests.Records("Slice").effectId = 0;
        DataManager.Instance!.WeaponMeleeDic["Sword"] = new WeaponMelee_Serializable();
        Player[] fighters = [Stage.Spawn(1, camp: 1), Stage.Spawn(2, new V3(0, 0, 1), camp: 2)];
        foreach (Player fighter in fighters)
            fighter.weaponSystem.AddWeapon(3, ObjManager.Instance.CreatWeaponById(102010001, 0)!);
        GameSettings.Instance.noDamage = true;
        Fight(200);
        Assert.Equal(0, Garbage.Of(() => Fight(1000)));
        Assert.Empty(stage.Errors);

        void Fight(int frames)
        {
            // The count begins at 0 in both runs: Slash on 0, 12, 24, Slice on 6, 18, 30, and a
            // hit stop on 0, 20, 40.
            for (int i = 0; i < frames; i++)
            {
                foreach (Player fighter in fighters)
                {
                    SkillPart runner = fighter.GetSkillPart();
                    if (i % 6 == 0)
                        runner.doActionSkillByLabel(i % 12 == 0 ? "Slash" : "Slice", 0, true, [new V3(0, 0, 1), 0.3f], 0, false);
                    if (i % 20 == 0)
                        runner.OnHitStopFrame(2, 2, 0, 0, 0, true);
                    runner.SynUpdate();
                    runner.LateUpdate();
                    runner.LateUpdate();
                }
                // Raised after both fighters have moved, so they share one frame number.
                ObjManager.CurrRenderFrameId++;
            }
        }
    }
}
