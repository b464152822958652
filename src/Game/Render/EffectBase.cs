namespace LastCamp.Game.Render;

/// <summary>A visual effect on its own node; it loads its look when a viewer comes near.</summary>
public class EffectBase : PoolObj, IWorldObject
{
    public int EffectId;
    public float SeeDic = 40;
    public bool UIEffect;
    public bool endAnim;

    Action? dead;

    public Node node { get; private set; } = new(nameof(EffectBase));
    public Node nodeTrans => node;
    public Node gameObj => node;
    public Node trans => node;
    public bool isDead { get; private set; }

    /// <summary>The effect ends by itself.</summary>
    public bool hasAutoDeadTime { get; private set; }

    public override void onGet() => isDead = hasAutoDeadTime = false;
    public override void onRecycle()
    {
        // Or the next use would end at the hour of this one.
        if (hasAutoDeadTime && dead is not null)
            TimerManager.Instance.ClearTimer(dead);
        isDead = true;
        node.SetParent(null);
        node.Active = false;
    }
    public override void onRelease() => node.Destroy();
    public virtual bool checkInView() => true;
    public virtual void initView(string path) { }
    public virtual void initView(Node obj) { }
    public void checkGameObj() { }
    public void autoDestroy(float seconds)
    {
        hasAutoDeadTime = seconds > 0;
        TimerManager.Instance.Once(seconds, dead ??= Dead, coverBefore: true);
    }
    public virtual void ShowEffect() => node.Active = true;
    public virtual void HideEffect() => node.Active = false;

    public void SetParent(Node? parent, bool resetPos)
    {
        node.SetParent(parent, !resetPos);
        if (resetPos)
        {
            node.LocalPosition = default;
            node.LocalRotation = Q.Identity;
        }
    }

    public void Dead() => recycleSelf();
}
