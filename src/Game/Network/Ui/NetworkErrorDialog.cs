using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Network.Ui;

/// <summary>Says why there is no connection, above everything else, and offers the one thing to do about it.</summary>
sealed class NetworkErrorDialog : View<bool>
{
    readonly Button button;
    Func<Task<bool>> isOver = () => Task.FromResult(true);

    NetworkErrorDialog(string icon, string texts, params LocalizerParams[] placeholders)
    {
        Name = texts;
        button = new Button
        {
            Label = new Localizer($"{texts}.button"), Colors = Palette.Orange, ActionAsync = PressAsync,
            Components = [Shortcut.MainButton()],
        };
        Children = [new MessageFrame(texts, placeholders, button) { Icon = icon, CanClose = false }];
    }

    public override UiStackingCategory StackingCategory => UiStackingCategory.Connection;

    public override bool ClosesOnBackgroundTap => false;

    public static NetworkErrorDialog Reconnect() => new("lightning", "trouble.lost");

    public static NetworkErrorDialog ServerBusy() => new("hourglass", "trouble.busy");

    /// <param name="isOver">Asked at each press. The dialog stays until it says yes.</param>
    public static NetworkErrorDialog Maintenance(Func<Task<bool>> isOver) =>
        new("tools", "trouble.maintenance") { isOver = isOver };

    /// <summary>Leads to the game's page in the store, and stays. Without such a page, its button ends it.</summary>
    public static NetworkErrorDialog UpdateApp(int minimumVersion, string storeUrl)
    {
        var dialog = new NetworkErrorDialog("gift", "trouble.update", minimumVersion);
        if (storeUrl == "") return dialog;
        dialog.button.Label = new Localizer("trouble.update.store");
        dialog.button.ActionAsync = () => dialog.Get<Links>().OpenAsync(storeUrl);
        return dialog;
    }

    async Task PressAsync()
    {
        if (await isOver()) Complete(true);
    }
}
