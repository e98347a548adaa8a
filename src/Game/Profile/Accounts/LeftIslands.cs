/*
 * Lists the players that the auth service reports as left, one row each, with a button that brings
 * one back. The column starts inactive, and LoadAsync has to be called to fetch the players, fill
 * the list and show it. Each row's button leads through ReturnAsync: a confirmation, the restoring
 * by the auth service, then either a restart dialog or a floating text.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Profile.Settings;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Accounts;

/// <summary>The way back to islands that were left for another one, and have no login of their own.</summary>
sealed class LeftIslands : Column
{
    readonly ScrollArea list = new() { MaxHeight = 345 };

    public LeftIslands()
    {
        // Stays hidden until LoadAsync has found a player, so that the heading doesn't stand over
        // an empty list.
        Active = false;
        Spacing = 12;
        Children = [new Localizer("account.left") { Style = TextStyles.Heading }, list];
    }

    public async Task LoadAsync()
    {
        var players = await Get<IAuthService>().GetLeftPlayersAsync();
        // The column may be destroyed during the request, and then its list must not be touched.
        if (IsDestroyed) return;

        Active = players.Count > 0;
        list.Content = new Column { Spacing = 12, Children = [.. players.Select(CreateRow)] };
    }

    Panel CreateRow(PlayerSummary player)
    {
        var picture = new CustomizableProfilePicture(90);
        picture.Setup(AccountSaveEntry.PictureOf(player));
        var name = new Localizer("account.left.island", PlayerNames.ToText(player.Name), player.Level)
        {
            Style = TextStyles.Body with { Align = TextAlign.Left }, Grow = 1,
        };
        var back = new Button { Label = new Localizer("account.left.back"), AlignY = Align.Center };
        back.ActionAsync = () => ReturnAsync(player, back);
        return new()
        {
            Style = Plates.Tray, Padding = new(27, 12),
            Children = [new Row { Spacing = 21, Children = [picture, name, back] }],
        };
    }

    async Task ReturnAsync(PlayerSummary player, Button pressed)
    {
        var views = Get<IUiStackingService>();
        var auth = Get<IAuthService>();
        var texts = Get<IFloatingTextService>();
        // Read before the awaits, so that a failure text has its place even if the button moves or
        // goes meanwhile.
        var place = pressed.WindowBounds.Center;
        if (!await ConfirmAccountSelectionDialog.ConfirmSelectionAsync(views, "account.confirmRemote")) return;

        if (await auth.RestoreLeftPlayerAsync(player)) await views.AskAsync(new RestartRequiredDialog());
        else texts.ShowText(place, LocalizerParams.CreateText("account.failed"));
    }
}
