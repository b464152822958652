namespace LastCamp.Game.Tests.Buffs;

/// <summary>Writes down which of its hooks run, beside the behaviours of a buff.</summary>
sealed class Probe : BuffOneProp
{
    readonly List<string> seen = [];

    /// <summary>Puts a probe into the pooled buff of an id, which the next application takes out.</summary>
    internal static Probe In(int buffId)
    {
        Buff buff = Buff.Create(buffId)!;
        var probe = new Probe();
        probe.init(buff, 17, [], []);
        buff.propList.Add(probe);
        buff.recycleSelfImm();
        probe.Read();
        return probe;
    }

    /// <summary>What ran since the last time.</summary>
    internal string Read()
    {
        string all = string.Join(' ', seen);
        seen.Clear();
        return all;
    }

    public override void onUpdate() => seen.Add("update");
    public override void onExecute() => seen.Add($"execute{buff.curAddCount}");
    public override void onInterval() => seen.Add("interval");
    public override void onClearBuff(bool reSetLiftTimeClear) => seen.Add(reSetLiftTimeClear ? "renew" : "clear");
    public override void onRecycle() => seen.Add("recycle");
}
