namespace LastCamp.Game.Ui;

/// <summary>Tells of a fault, also where the scripts can't. It takes neither mouse nor keys from a running fight.</summary>
public sealed class BuiltinNotice : Component
{
    const Key RemedyKey = Key.F5;

    /// <summary>So long stays one that offers no remedy.</summary>
    const float ShownSeconds = 12;

    Action? onRemedy;
    double shownAt;

    public Text? message, detail, remedyText;
    public Button? remedy, close;

    /// <summary>It stays until it is closed or its remedy is taken.</summary>
    public bool HasRemedy => onRemedy is not null;

    public static BuiltinNotice? Show(string message, string detail, string remedy = "", Action? onRemedy = null)
    {
        if (Boost.CreateInUI("View/NoticeView", "tips")?.Get<BuiltinNotice>() is not { } notice)
            return null;
        notice.message?.Value = message;
        notice.detail?.WriteCut(detail);
        notice.remedyText?.Value = remedy;
        notice.remedy?.Node.Active = onRemedy is not null;
        notice.onRemedy = onRemedy;
        return notice;
    }

    protected override void OnCreate()
    {
        shownAt = Time.RealSeconds;
        remedy?.Clicked.Add(TakeRemedy);
        close?.Clicked.Add(Node.Destroy);
    }

    protected override void Tick()
    {
        if (HasRemedy && Input.Pressed(RemedyKey))
            TakeRemedy();
        else if (!HasRemedy && Time.RealSeconds - shownAt > ShownSeconds)
            Node.Destroy();
    }

    void TakeRemedy()
    {
        Node.Destroy();
        onRemedy?.Invoke();
    }
}
