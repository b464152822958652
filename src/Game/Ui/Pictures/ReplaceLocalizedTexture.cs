/*
 * Loads the texture named by a key's text on activation, and OnImageLoaded puts it into the
 * material. It does not listen for language changes, so a new language shows at the next
 * activation.
 */
namespace LastCamp.Game.Ui;

/// <summary>Gives a material the picture that belongs to the player's language.</summary>
public sealed class ReplaceLocalizedTexture : Component
{
    GameAssetRequest? lastRequest;

    public Material? material;

    /// <summary>Empty for the material's main picture.</summary>
    public string propertyName = "";

    public int LocalizationKey;

    public void OnImageLoaded(Asset?[] assets)
    {
        // A material that has gone by now ends in the error branch too, as does a failed load.
        if (assets is [{ } picture] && picture && material)
            material.Set(Shader.Id(propertyName.Length > 0 ? propertyName : "_MainTex"), picture as Texture);
        else
            DebugLog.LogError("ReplaceLocalizedTexture load fail LocalizationKey=", LocalizationKey);
    }

    public void DismissRequest()
    {
        lastRequest?.Unload();
        lastRequest = null;
    }

    protected override void OnActivate()
    {
        if (!material || LocalizationKey == 0)
            return;
        DismissRequest();
        string path = "UI/Effect/" + Localization.Instance.GetLocalizedText(LocalizationKey);
        lastRequest = GameAssetManager.Instance?.LoadAsset<Texture>(path, OnImageLoaded);
    }

    /// <summary>
    /// Deactivation keeps the request; it is unloaded here or before the next load.
    /// </summary>
    protected override void OnDispose() => DismissRequest();
}
