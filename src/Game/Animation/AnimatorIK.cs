namespace LastCamp.Game.Animation;

/// <summary>Corrects arms and gaze after the animator.</summary>
public class AnimatorIK : Component
{
    public bool updateIK = true;
    public bool updateArmIK = true;

    public void init(Character character, Action<int> onIK) { }
    public void DoLateUpdate() { }
}
