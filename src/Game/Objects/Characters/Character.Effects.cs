/*
 * Draws what happens to a character on its own materials: a timed edge flash after a hit, a
 * dissolve, transparency while hidden, and team outlines. Flash and dissolve both clear the block
 * from getMatBlock before they fill it, so the later one wipes the other's values. HitBlink only
 * starts the flash and sets hitColorT; Show counts that down and calls cancelHitBlink at the end.
 * Hiding and outlines depend on the camp of whoever the camera follows, so they are worked out
 * anew at each refresh.
 */
namespace LastCamp.Game.Objects;

public partial class Character
{
    const float BlinkDistance = 30;
    const float Shadowy = 0.3f;

    public float hitColorT; // seconds left of the hit blink
    public int shockId = -1; // the running shake of this character
    /// <summary>
    /// The camp that RefreshOutlineRenders last worked for, and the viewer's camp at the last
    /// RefreshOutline; -1 until then.
    /// </summary>
    int outlineCamp = -1, outlineCameraCamp = -1;
    bool isHalfVisible;
    Color dissolveColor = ColorHelper.GetHDRColor(0, 17, 191, 255, 4);
    float dissolveEdgeWdith = 0.0314f;
    float dissolveAmount;

    /// <summary>
    /// Guards the methods that read charData; ApplyDissolve reads none and asks only for the
    /// server.
    /// </summary>
    bool Shown => charData != null && !GameSettings.IsServerPort;

    /// <summary>Flashes the edges of a character that was hit, when the player can see it.</summary>
    public virtual void HitBlink()
    {
        if (!Shown)
            return;
        if (GetCurStateID() == GameEnum.CharState.Char_Freeze)
        {
            // At 0, Show no longer counts and does not call cancelHitBlink, so the block is left
            // as it stands.
            hitColorT = 0;
            return;
        }
        // A second hit before Show has taken any time off changes nothing; once some has passed, a
        // new hit starts the full time again. A blink time of 0 gives no flash.
        if (hitColorT >= charData.Hurt_BlinkTime || !MyMath.IsInView(nodeTrans.Position, BlinkDistance))
            return;
        Overrides block = getMatBlock();
        block.Clear();
        SetEdgeActive(true);
        block.Set(ShaderPropertyName.EdgeColorID, charData.Hurt_color);
        block.Set(ShaderPropertyName.EdgeWidthID, charData.Hurt_EdgeWidth);
        block.Set(ShaderPropertyName.EdgePowerID, charData.Hurt_EdgePower);
        setMatBlock();
        hitColorT = charData.Hurt_BlinkTime;
    }

    public void cancelHitBlink()
    {
        // The glow of an invulnerable character belongs to its buff.
        if (Shown && !charData.beGod)
        {
            getMatBlock().Clear();
            SetEdgeActive(false);
            setMatBlock();
        }
        // Outside the condition, so the countdown ends even where the glow stays.
        hitColorT = 0;
    }

    public virtual void SetEdgeActive(bool active)
    {
        if (viewNode is not null)
            viewNode.Riming = active;
    }

    public virtual void SetDissolveActive(bool active)
    {
        if (viewNode is not null)
            viewNode.Dissolving = active;
    }

    public virtual void SetDissolveColor(Color color)
    {
        dissolveColor = color;
        ApplyDissolve();
    }

    public virtual void SetDissolveEdgeWidth(float edgeWidth)
    {
        dissolveEdgeWdith = edgeWidth;
        ApplyDissolve();
    }

    /// <summary>0 whole, 1 gone.</summary>
    public virtual void SetDissolveAmount(float value)
    {
        dissolveAmount = value;
        ApplyDissolve();
    }

    public virtual void ApplyDissolve()
    {
        if (GameSettings.IsServerPort)
            return;
        Overrides block = getMatBlock();
        block.Clear();
        // An amount up to 0.001 counts as whole; the block is then still cleared and set, which
        // removes the values of an earlier dissolve.
        bool dissolves = dissolveAmount > 0.001f;
        SetDissolveActive(dissolves);
        if (dissolves)
        {
            block.Set(ShaderPropertyName.DissolveColorID, dissolveColor);
            block.Set(ShaderPropertyName.DissolveEdgeID, dissolveEdgeWdith);
            block.Set(ShaderPropertyName.DissolveAmountID, dissolveAmount);
        }
        setMatBlock();
    }

    /// <summary>A hidden character is a shadow to its own team and invisible to others.</summary>
    public virtual void RefreshHideBody()
    {
        if (!Shown)
            return;
        if (CameraManager.Instance is { } cameras && cameras.isTargetPlayerTeam(charData.camp))
        {
            if (charData.isHideBody && isHalfVisible)
                return;
            isHalfVisible = charData.isHideBody;
            SetTransparent(isHalfVisible ? Shadowy : 1);
        }
        else if (charData.isHideBody)
        {
            // The outline would give the hidden body away; the branch below draws it again once he
            // shows himself. The viewer's own team never has it cleared here, so its branch need
            // not restore it.
            ClearOutline();
            SetTransparent(0);
        }
        else
        {
            isHalfVisible = false;
            SetTransparent(1);
            RefreshOutline();
        }
    }

    public virtual void RefreshOutline()
    {
        if (!Shown)
            return;
        outlineCameraCamp = CameraManager.Instance?.targetCamp ?? 0;
        if (charData.camp != outlineCameraCamp)
            SetOutline(Outlines.OutlineMode.Enemy);
        else if (isCamTarget())
            BlockOutline();
        else
            SetOutline(GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale ? Outlines.OutlineMode.Teammate : Outlines.OutlineMode.TeammateHidden);
    }

    /// <summary>
    /// Refreshes the renderers only when the camp has changed since the last call, and not at all
    /// in Battle Royale.
    /// </summary>
    public void RefreshOutlineRenders()
    {
        if (!Shown || GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale || charData.camp == outlineCamp)
            return;
        outlineCamp = charData.camp;
        UpdateObjEffectRenderers();
    }

    public void ShockCrampFrame(int crampFrame, float power) { }
    public void StopShockCrampFrame() => shockId = -1;
}
