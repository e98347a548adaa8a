using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Network.Ui;

/// <summary>
/// Says why there is no connection, above everything else, and offers the one thing to do about it. What only takes
/// time is over by itself, without anybody at the button.
/// </summary>
sealed class NetworkErrorDialog : View<bool>
{
    const int FirstPause = 5, LongestPause = 60;

    readonly Button button;
    readonly Localizer progress = new() { AlignX = Align.Center };
    Func<Task<bool>>? isOver;
    int pause = FirstPause;

    NetworkErrorDialog(string icon, string texts, params LocalizerParams[] placeholders)
    {
        Name = texts;
        button = new Button
        {
            Label = new Localizer($"{texts}.button"), Colors = Palette.Orange, Action = () => Complete(true),
            Components = [Shortcut.MainButton()],
        };
        var frame = new MessageFrame(texts, placeholders, button) { Icon = icon, CanClose = false };
        frame.Add(progress);
        Children = [frame];
    }

    public override UiStackingCategory StackingCategory => UiStackingCategory.Connection;

    public override bool ClosesOnBackgroundTap => false;

    /// <param name="isOver">Asked now and then. The button doesn't wait for it.</param>
    /// <param name="tries">How often the player has been asked before: the pauses go on growing.</param>
    public static NetworkErrorDialog Reconnect(Func<Task<bool>> isOver, int tries = 0) =>
        new("lightning", "trouble.lost") { isOver = isOver, pause = PauseAfter(tries) };

    /// <inheritdoc cref="Reconnect"/>
    public static NetworkErrorDialog ServerBusy(Func<Task<bool>> isOver, int tries = 0) =>
        new("hourglass", "trouble.busy") { isOver = isOver, pause = PauseAfter(tries) };

    /// <summary>The player has never been in: the address may be wrong, or the server not started.</summary>
    /// <inheritdoc cref="Reconnect"/>
    public static NetworkErrorDialog NobodyThere(string address, Func<Task<bool>> isOver, int tries = 0) =>
        new("lightning", "trouble.nobody", LocalizerParams.CreateUnlocalizedPlainText(address))
        {
            isOver = isOver, pause = PauseAfter(tries),
        };

    /// <summary>Somebody else answers in the server's place, or its owner has given it another certificate.</summary>
    public static NetworkErrorDialog OtherCertificate(string address) =>
        new("lock", "trouble.stranger", LocalizerParams.CreateUnlocalizedPlainText(address));

    /// <param name="isOver">Asked at each press, too. The dialog stays until it says yes.</param>
    public static NetworkErrorDialog Maintenance(Func<Task<bool>> isOver)
    {
        var dialog = new NetworkErrorDialog("tools", "trouble.maintenance") { isOver = isOver };
        dialog.button.ActionAsync = async () =>
        {
            if (await isOver()) dialog.Complete(true);
        };
        return dialog;
    }

    /// <summary>The game is newer than the server, whose host has to update it.</summary>
    public static NetworkErrorDialog OlderServer(int version) => new("gift", "trouble.older", version);

    /// <summary>Leads to the game's page in the store, and stays. Without such a page, its button ends it.</summary>
    public static NetworkErrorDialog UpdateApp(int minimumVersion, string storeUrl)
    {
        var dialog = new NetworkErrorDialog("gift", "trouble.update", minimumVersion);
        if (storeUrl == "") return dialog;
        dialog.button.Label = new Localizer("trouble.update.store");
        dialog.button.ActionAsync = () => dialog.Get<Links>().OpenAsync(storeUrl);
        return dialog;
    }

    protected override void OnEnabled()
    {
        if (isOver is not null) InBackground(() => WaitAsync(isOver));
    }

    static int PauseAfter(int tries) => Math.Min(FirstPause * (tries + 1), LongestPause);

    async Task WaitAsync(Func<Task<bool>> isOver)
    {
        while (true)
        {
            for (var left = pause; left > 0; left--)
            {
                progress.Shows = LocalizerParams.CreateText("trouble.next", left);
                await Stage.Loop.Delay(1, UntilDisabled);
            }
            progress.Shows = LocalizerParams.CreateText("trouble.trying");
            if (await isOver()) break;
            pause = Math.Min(pause * 2, LongestPause);
        }
        Complete(true);
    }
}
