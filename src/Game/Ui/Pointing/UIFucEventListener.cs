namespace LastCamp.Game.Ui;

/// <summary>Tells clicks, double clicks and long presses apart.</summary>
[AutoRegistLua]
public sealed class UIFucEventListener : Component, IOnDown, IOnUp
{
    const double DOUBLE_CLICK_TIME = 0.2, PRESS_TIME = 0.5;

    double m_CurDownTime;
    bool m_IsPointDown, m_IsPress;
    int m_ClickCount;

    public Action<Node>? onClick, onPress, onDoubleClick;

    public static UIFucEventListener Get(Node node) => node.Get<UIFucEventListener>() ?? node.Add<UIFucEventListener>();

    public void OnDown(PointerEvent e) => (m_IsPointDown, m_IsPress, m_CurDownTime) = (true, false, Time.RealSeconds);

    public void OnUp(PointerEvent e)
    {
        m_IsPointDown = false;
        if (!m_IsPress)
            m_ClickCount++;
    }

    protected override void Tick()
    {
        double since = Time.RealSeconds - m_CurDownTime;
        if (m_IsPointDown && since >= PRESS_TIME)
        {
            (m_CurDownTime, m_IsPointDown, m_IsPress) = (0, false, true);
            onPress?.Invoke(Node);
        }
        if (m_ClickCount < 1)
            return;
        if (since >= DOUBLE_CLICK_TIME)
        {
            bool single = m_ClickCount == 1;
            m_ClickCount = 0;
            if (single)
                onClick?.Invoke(Node);
        }
        else if (m_ClickCount == 2)
        {
            m_ClickCount = 0;
            onDoubleClick?.Invoke(Node);
        }
    }
}
