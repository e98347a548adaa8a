/*
 * Builds the dialog with the game's version, the player's id, the credits and buttons for the
 * privacy and terms pages. The layout is made once in OnCreated. The player's id is filled in
 * separately in OnEnabled, so it follows the player who is current whenever the dialog is enabled.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Settings;

/// <summary>Version, credits and the legal pages.</summary>
sealed class AboutTheGameDialog : View<bool>
{
    /// <summary>
    /// A field because OnCreated places it in the layout while OnEnabled gives it its text.
    /// </summary>
    readonly Localizer playerId = new() { Style = TextStyles.Soft };

    protected override void OnCreated()
    {
        // Made into a string first, so that the approval mark can be appended: version 1.2 would
        // read "1.2 (Approval)" in that environment.
        var version = $"{Get<Device>().Version}";
        if (Get<IServerEnvironmentService>().IsApprovalEnvironment) version += " (Approval)";

        Add(new DialogFrame
        {
            Width = 1080, Icon = "island", Title = new Localizer("about.title"),
            Children =
            [
                new Column
                {
                    Children =
                    [
                        new Label { Text = "Tidewood", Style = TextStyles.On(Palette.Blue, 78) },
                        new Localizer("about.version", LocalizerParams.CreateUnlocalizedPlainText(version)),
                        playerId,
                    ],
                },
                new Panel
                {
                    Style = Plates.Tray, Padding = new(30, 21),
                    Children = [new Localizer("about.credits") { Style = TextStyles.Body with { Size = 24 } }],
                },
                new Grid
                {
                    Spacing = new(18, 18),
                    Children =
                    [
                        new ServerPageButton("about.privacy.url")
                        {
                            Icon = "shield", Label = new Localizer("about.privacy"),
                        },
                        new ServerPageButton("about.terms.url")
                        {
                            Icon = "scroll", Label = new Localizer("about.terms"),
                        },
                    ],
                },
            ],
        });
    }

    /// <summary>
    /// The id goes in as unlocalized plain text inside a localized sentence. It is thus shown digit
    /// for digit, neither looked up as a text key nor treated as a number argument.
    /// </summary>
    protected override void OnEnabled() => playerId.Shows = LocalizerParams.CreateText("about.playerId",
        LocalizerParams.CreateUnlocalizedPlainText($"{Get<IPlayerService>().PlayerId.Current}"));
}
