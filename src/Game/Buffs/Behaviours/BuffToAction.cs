namespace LastCamp.Game.Buffs;

/// <summary>Lets the holder start actions when the buff begins, or when it ends.</summary>
sealed class BuffToAction : BuffBehaviour
{
    bool AtEnd => At(Value2, 0) == 1;

    public override void onExecute()
    {
        if (!AtEnd)
            Start();
    }

    public override void onClearBuff(bool reSetLiftTimeClear)
    {
        if (AtEnd)
            Start();
    }

    void Start()
    {
        foreach (int id in Value1)
            Holder?.Act(ActionManager.instance.getActionLabelById(id));
    }
}
