namespace LastCamp.Game.Objects;

public partial class Character
{
    Action<int>? posesByHand;

    /// <summary>Who stands in where nobody was chosen.</summary>
    internal const int Usual = 101010000;

    public BonePos? bonePos;

    protected Animator? animator;

    /// <summary>The shown body has hurt boxes of its own. Only who looks at this screen hits those.</summary>
    public bool HasShownHurtBoxes { get; private set; }

    public AnimatorIK? AnimatorIKPart { get; protected set; }

    public virtual Character? FocusTarget
    {
        get
        {
            if (charData == null)
                return null;
            if (charData.focusTarget is { } focus && focus.IsDeadState())
                charData.focusTarget = null;
            return charData.focusTarget;
        }
        set => charData.focusTarget = value;
    }

    public virtual void initCharacterController()
    {
        if (characterController == null)
            characterController = nodeTrans.Get<CharacterController>() ?? nodeTrans.Add<CharacterController>();
        nodeTrans.Layer = (int)ELayer.Player;
        if (charData != null)
        {
            float height = charData.BodyHeight - charData.charBodyH_Sub;
            characterController.Height = height;
            characterController.Center = new V3(0, charData.CharGroundOffset + height * 0.5f, 0);
            characterController.Radius = charData.Radius;
        }
        characterController.SlopeLimit = 60;
        characterController.StepOffset = 0.45f;
    }

    /// <summary>Makes the capsule as high as the body now is; a jump draws it in from below.</summary>
    public virtual void SetCharacterCtrlHeight(float height, bool isJump)
    {
        if (characterController == null)
            return;
        float capsule = height - charData.charBodyH_Sub;
        if (!isJump)
            characterController.Center = new V3(0, charData.CharGroundOffset + capsule * 0.5f, 0);
        characterController.Height = capsule;
    }

    public virtual void ChangeCullingMode() { }

    /// <summary>Hangs the boxes that shots and blades hit on the bones.</summary>
    public virtual void initDamageableBox() => HangHurtBoxes(ELayer.Damageable);

    void HangHurtBoxes(ELayer layer)
    {
        if ((ExcelData.Character.Find(CharId) ?? ExcelData.Character.Find(Usual)) is not { } row)
            return;
        initCapCollider(row.Head, HumanBone.Head, TagHelper.Head, layer);
        initCapCollider(row.UpLeg, HumanBone.LeftUpperLeg, TagHelper.Leg, layer);
        initCapCollider(row.UpLeg, HumanBone.RightUpperLeg, TagHelper.Leg, layer);
        initCapCollider(row.DownLeg, HumanBone.LeftLowerLeg, TagHelper.Leg, layer);
        initCapCollider(row.DownLeg, HumanBone.RightLowerLeg, TagHelper.Leg, layer);
        initCapCollider(row.UpArm, HumanBone.LeftUpperArm, TagHelper.Arm, layer);
        initCapCollider(row.UpArm, HumanBone.RightUpperArm, TagHelper.Arm, layer);
        initCapCollider(row.DownArm, HumanBone.LeftLowerArm, TagHelper.Arm, layer);
        initCapCollider(row.DownArm, HumanBone.RightLowerArm, TagHelper.Arm, layer);
        initBoxCollider(row.Chest, HumanBone.UpperChest, TagHelper.Chest, layer);
        initBoxCollider(row.Stomach, HumanBone.Hips, TagHelper.Stomach, layer);
    }

    public virtual void initCapCollider(float[] floatValue, HumanBone bones, string tag, ELayer eLayer)
    {
        if (floatValue is not { Length: >= 5 })
            return;
        if (OnBone<CapsuleCollider>(bones, tag, eLayer) is not { } capsule)
            return;
        capsule.Center = new V3(floatValue[0], floatValue[1], floatValue[2]);
        capsule.Radius = floatValue[3];
        capsule.Height = floatValue[4];
        capsule.Axis = 0;
    }

    public virtual void initBoxCollider(float[] floatValue, HumanBone bones, string tag, ELayer eLayer)
    {
        if (floatValue is not { Length: >= 6 })
            return;
        if (OnBone<BoxCollider>(bones, tag, eLayer) is not { } box)
            return;
        box.Center = new V3(floatValue[0], floatValue[1], floatValue[2]);
        box.Size = new V3(floatValue[3], floatValue[4], floatValue[5]);
    }

    /// <summary>The bone as rules see it: in the pose of the stance, alike on every peer. Views ask the animator.</summary>
    public virtual Node getBodyTransform(HumanBone bones) => nodeTrans.Get<Skeleton>()?.Logic(bones) ?? nodeTrans;

    /// <summary>Where a bone is on the screen.</summary>
    public virtual V3 getBodyPos(HumanBone bones) => CameraManager.Instance?.GetUIpos(getBodyTransform(bones).Position) ?? default;

    /// <summary>Distance from the middle of the body to a point, less the radii asked for.</summary>
    public float getBodyDic(V3 targetPos, float tagetRadius, bool subMyRadius) =>
        SimMath.Distance(targetPos, charData.getCharBodyPos(0)) - tagetRadius - (subMyRadius ? radius : 0);

    public bool IsInCameraView(V3 worldPos)
    {
        if (Camera.Main is not { } camera || SimMath.Dot(camera.Node.Forward, worldPos - camera.Node.Position) <= 0)
            return false;
        V3 at = camera.ToViewport(worldPos);
        return at.X is >= 0 and <= 1 && at.Y is >= 0 and <= 1;
    }

    public override void initView(Node obj, bool initPos)
    {
        base.initView(obj, initPos);
        if (viewNode is not null)
            viewNode.ForceLODLevel = isUI_Show ? 0 : -1;
    }

    public override void removeViewObj()
    {
        base.removeViewObj();
        HasShownHurtBoxes = false;
        ShownAt.Drawn = null;
        aniUpPart?.removeCtrl();
        aniAddPart?.removeCtrl();
    }

    public override void onViewLoadFin()
    {
        initCharacterController();
        if (ViewGameObj is { } body)
        {
            bonePos = body.Get<BonePos>();
            animator = body.Get<Animator>();
            AnimatorIKPart = body.Get<AnimatorIK>() ?? body.Add<AnimatorIK>();
            AnimatorIKPart.init(this, posesByHand ??= onAnimatorIK);
            HasShownHurtBoxes = !Peer.Current.Headless && InitIK && animator != null;
            if (HasShownHurtBoxes)
            {
                HangHurtBoxes(ELayer.ShownDamageable);
                ShownAt.Drawn = body;
            }
        }
        aniAddPart?.initCtrl();
        aniUpPart?.initCtrl();
        base.onViewLoadFin();
        ReName();
        UpdateObjEffectRenderers();
    }

    public virtual void onAnimatorIK(int layerIndex) => skillPart?.onAnimatorIK(layerIndex);

    /// <summary>Plays a clip straight on the animator, past the layers that count for the rules.</summary>
    public void AniPlay(string aniName, float startTime, float totalTime, float speed, float fBlendTime, int Layer)
    {
        if (animator == null)
            animator = ViewGameObj?.Get<Animator>();
        if (animator == null)
            return;
        setAniSpeed(speed, Layer < 3 ? Layer : 0);
        animator.Fade(Layer, Animator.Id(aniName), fBlendTime, startTime / totalTime);
    }

    public void AniPlayDelayCall(float delayTime, string aniName, float startTime, float totalTime, float speed, float fBlendTime, int Layer) =>
        TimerManager.Instance.Once(delayTime, () => AniPlay(aniName, startTime, totalTime, speed, fBlendTime, Layer));

    public virtual void AddToSyncObjList(ISyncObj syncObj)
    {
        syncObj.SyncID = syncObj is OnGroundAreaMissile ? NextBolt() : charData.SyncObjID++;
        syncObjList[syncObj.SyncID] = syncObj;
    }

    /// <summary>
    /// Bolts come by commands, and so later on his own device than what his hands make there meanwhile. They are numbered apart, below 0, or the number of
    /// a grenade that he throws would be another one for everybody else, and nobody would see it burst.
    /// </summary>
    int NextBolt()
    {
        int lowest = 0;
        foreach (int known in syncObjList.Keys)
            lowest = Math.Min(lowest, known);
        return lowest - 1;
    }

    public virtual void RemoveToSyncObjList(ISyncObj? syncObj)
    {
        // Another object may have taken the number over.
        if (syncObj is not null && syncObjList.TryGetValue(syncObj.SyncID, out ISyncObj? filed) && ReferenceEquals(filed, syncObj))
            syncObjList.Remove(syncObj.SyncID);
    }

    public virtual void GrapplingUse(bool isSkill) { }
    public virtual void GrapplingBegin() { }

    /// <summary>Tells the own player that it is out of breath.</summary>
    public void showTipsNoStamina()
    {
        if (isCamTarget())
            EventCenter.sendForLua(SystemEvent.ON_SHOW_TIPS, Localization.Instance.GetLocalizedText(2333));
    }

    T? OnBone<T>(HumanBone bone, string tag, ELayer layer) where T : Collider, new()
    {
        if ((layer == ELayer.ShownDamageable ? animator!.Bone(bone) : getBodyTransform(bone)) is not { } at)
            return null;
        at.Tag = tag;
        at.Layer = (int)layer;
        T box = at.Get<T>() ?? at.Add<T>();
        box.IsTrigger = true;
        if (box.Surface.Length == 0 && GameSettings.Instance.preLoadPhysicMaterialList is [string flesh, ..])
            box.Surface = flesh;
        return box;
    }
}
