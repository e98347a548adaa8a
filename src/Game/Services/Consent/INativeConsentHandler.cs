namespace Kestrel.Tidewood.Game.Services.Consent;

/// <summary>The operating system's own question about tracking.</summary>
public interface INativeConsentHandler
{
    bool IsNativeConsentRequestNeeded { get; }
    bool HasNativeConsentBeenGranted { get; }

    void ShowNotAvailableWithoutConsentMessage();

    /// <summary>True if consent was granted.</summary>
    Task<bool> ShowNativeConsentRequestAsync();
}

/// <summary>Desktops have no such question.</summary>
sealed class DefaultNativeConsentHandler : INativeConsentHandler
{
    public bool IsNativeConsentRequestNeeded => false;
    public bool HasNativeConsentBeenGranted => true;

    public void ShowNotAvailableWithoutConsentMessage() { }

    public Task<bool> ShowNativeConsentRequestAsync() => Task.FromResult(true);
}
