/*
 * Shows a banned player the reason, their id, and buttons for support and for leaving. The
 * constructor builds the dialog for the game's own server; OnCreated changes the reason and hides
 * the support button on any other. OpenSupportAsync opens the support page, or copies its address
 * if that fails.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Game.Services.Support;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Services.Errors;

/// <summary>
/// Tells a banned player their id, and leads to the support page. In somebody else's world, only its host can help.
/// </summary>
sealed class AccountBannedIndependentDialog : View<bool>
{
    readonly long playerId;
    readonly Device build;
    readonly Localizer reason = new("banned.text") { Margin = new(45, 15, 45, 0) };
    readonly Button support = new() { Label = new Localizer("banned.support") };
    /// <summary>
    /// Stays hidden until OpenSupportAsync has put the address on the clipboard.
    /// </summary>
    readonly Localizer copiedHint = new("banned.copied") { Style = TextStyles.Small, Active = false };

    public AccountBannedIndependentDialog(long playerId, Device build)
    {
        this.playerId = playerId;
        this.build = build;
        support.ActionAsync = OpenSupportAsync;
        // Only completes the dialog, which ends the wait in AskAsync. It doesn't stop the game
        // itself.
        var quit = new Button
        {
            Label = new Localizer("error.exit"), Colors = Palette.Orange, Action = () => Complete(true),
        };
        support.MinWidth = quit.MinWidth = 270;
        Children =
        [
            new DialogFrame
            {
                Title = new Localizer("banned.title"), Icon = "forbidden", CanClose = false, Width = 960,
                Children =
                [
                    reason,
                    new Localizer("banned.playerId", CreateUnlocalizedPlainText($"{playerId}"))
                    {
                        Style = TextStyles.Heading,
                    },
                    copiedHint,
                    new Row { Gather = Align.Center, Spacing = 30, Children = [support, quit] },
                ],
            },
        ];
    }

    public override UiStackingCategory StackingCategory => UiStackingCategory.Connection;

    /// <summary>
    /// Goes with CanClose = false on the frame, so that a tap beside the dialog doesn't dismiss the
    /// notice.
    /// </summary>
    public override bool ClosesOnBackgroundTap => false;

    protected override void OnCreated()
    {
        // The server is looked up here and not in the constructor, which sets the texts for the
        // own server as the default.
        if (Get<IServerEnvironmentService>().Server.IsOwn) return;
        reason.Shows = CreateText("banned.byHost");
        support.Active = false;
    }

    async Task OpenSupportAsync()
    {
        var address = $"{SupportAddress.Page(Stage.Tools)}/{SupportAddress.Query(Stage.Tools, build, playerId)}";
        // False means that the page couldn't be opened. The player then gets the same address, id
        // included, to paste elsewhere.
        if (await Get<Links>().OpenAsync(address)) return;
        Get<IClipboard>().Write(address);
        copiedHint.Active = true;
    }
}
