namespace LastCamp.Game.Platform;

/// <summary>A sound that an author has placed in a map, such as a waterfall.</summary>
public sealed class SoundObject : Component
{
    [Setting] string m_BankName = "";
    [Setting] string m_EventName = "";
    [Setting] BankType m_BankType = BankType.Battle;

    public void Init()
    {
        Node.AddMissingComponent<Emitter>();
        if (m_BankName == "" || m_EventName == "")
            return;
        SoundManager.LoadBank(m_BankName, m_BankType);
        SoundManager.PostEvent(m_EventName, Node);
    }
}
