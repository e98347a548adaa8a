using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Buttons;

/// <summary>A button that opens an https page in the player's browser. If it can't, it shows the address.</summary>
public abstract class OpenUrlButton : Button
{
    public bool HasPage => Address is { Length: > 0 };

    /// <summary>Null or empty if there is no page.</summary>
    protected abstract string? Address { get; }

    /// <summary>Plain http will do, as long as it stays on this machine.</summary>
    protected virtual bool MayOpenOwnServer => false;

    protected sealed override async Task RunAsync()
    {
        if (Address is not { Length: > 0 } address)
        {
            Get<IFloatingTextService>().ShowText(this, LocalizerParams.CreateText("noBrowser.noPage"));
            return;
        }
        var isHttps = address.StartsWith("https://", StringComparison.OrdinalIgnoreCase);
        if ((isHttps || MayOpenOwnServer) && await Get<Links>().OpenAsync(address)) return;
        var shown = LocalizerParams.CreateUnlocalizedPlainText(address);
        await Get<IUiStackingService>().AskAsync(new SingleButtonDialog("noBrowser.notice", shown));
    }
}

/// <summary>Opens the page that the texts of the player's language name under a key.</summary>
public sealed class OpenLocalizedUrl(string urlKey) : OpenUrlButton
{
    protected override string Address => Get<ILocalizationService>().Url(urlKey);
}
