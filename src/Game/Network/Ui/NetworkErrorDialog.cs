using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Network.Ui;

/// <summary>
/// Says why there is no connection, above everything else, and offers the one thing to do about it, or to leave. What
/// only takes time is over by itself, without anybody at the button.
/// </summary>
sealed class NetworkErrorDialog : View<bool>
{
    const int FirstPause = 5, LongestPause = 60, EditionLetters = 6;

    /// <summary>What a host's server has done wrong may take any number, and mustn't push the buttons out.</summary>
    const int MaxLines = 10;

    readonly Button button, quit;
    readonly Localizer progress = new() { AlignX = Align.Center };
    readonly Func<Task<bool>>? isOver;
    int pause;

    /// <param name="isOver">
    /// Asked now and then; the button doesn't wait for it. Null if time alone mends nothing.
    /// </param>
    /// <param name="tries">How often the player has been asked before: the pauses go on growing.</param>
    NetworkErrorDialog(
        string icon, string texts, Func<Task<bool>>? isOver = null, int tries = 0,
        params LocalizerParams[] placeholders)
    {
        (Name, this.isOver) = (texts, isOver);
        pause = Math.Min(FirstPause * (tries + 1), LongestPause);
        button = new Button
        {
            Label = new Localizer($"{texts}.button"), Colors = Palette.Orange, Action = () => Complete(true),
            Components = [Shortcut.MainButton()],
        };
        quit = new Button { Label = new Localizer("error.exit"), Action = () => Get<ISafeQuitService>().QuitGame() };
        var frame = new MessageFrame(texts, placeholders, quit, button) { Icon = icon, CanClose = false };
        frame.DescriptionLocalizer.MaxLines = MaxLines;
        frame.Add(progress);
        Children = [frame];
    }

    public override UiStackingCategory StackingCategory => UiStackingCategory.Connection;

    public override bool ClosesOnBackgroundTap => false;

    public static NetworkErrorDialog Reconnect(Func<Task<bool>> isOver, int tries = 0) =>
        new("lightning", "trouble.lost", isOver, tries);

    public static NetworkErrorDialog ServerBusy(Func<Task<bool>> isOver, int tries = 0) =>
        new("hourglass", "trouble.busy", isOver, tries);

    /// <summary>The address may be wrong, the server not started, or its port closed to others.</summary>
    public static NetworkErrorDialog NobodyThere(Uri address, Func<Task<bool>> isOver, int tries = 0) =>
        new("lightning", "trouble.nobody", isOver, tries, Plain(address.Host), Plain($"{address.Port}"));

    /// <summary>Somebody else answers in the server's place, or its owner has given it another certificate.</summary>
    public static NetworkErrorDialog OtherCertificate(Uri address) =>
        new("lock", "trouble.stranger", placeholders: Plain(address.Authority));

    /// <summary>The server no longer knows the device. Its button lets the player begin anew.</summary>
    /// <param name="isOwnWorld">Then the player may have moved it away.</param>
    public static NetworkErrorDialog IslandGone(bool isOwnWorld) =>
        isOwnWorld ? new("island", "trouble.moved") : new("broken-heart", "trouble.gone");

    /// <summary>The server has sent what can't be, such as a building that the game doesn't know.</summary>
    public static NetworkErrorDialog FaultyWorld(Uri address, string fault) =>
        new("dizzy", "trouble.world", placeholders: [Plain(address.Authority), Plain(fault)]);

    /// <inheritdoc cref="StayUntil"/>
    public static NetworkErrorDialog Maintenance(Func<Task<bool>> isOver) =>
        StayUntil(isOver, "tools", "trouble.maintenance");

    /// <summary>The server limits how many come in from one household, and has one more than that.</summary>
    /// <inheritdoc cref="StayUntil"/>
    public static NetworkErrorDialog TooManyNewcomers(Func<Task<bool>> isOver) =>
        StayUntil(isOver, "hourglass", "trouble.newcomers");

    /// <summary>The game is newer than the server, whose host has to update it. Its button ends the game.</summary>
    public static NetworkErrorDialog OlderServer() => new("gift", "trouble.older") { quit = { Active = false } };

    /// <summary>
    /// Nobody can tell which of the two is older, but whoever updates one sees that it has changed. Its button ends the
    /// game.
    /// </summary>
    public static NetworkErrorDialog OtherEdition(string own, string theirs) =>
        new("gift", "trouble.differs", placeholders: [Plain(Short(own)), Plain(Short(theirs))])
        {
            quit = { Active = false },
        };

    /// <summary>Leads to the game's page in the store, and stays. Without one, its button ends the game.</summary>
    public static NetworkErrorDialog UpdateApp(string storeUrl)
    {
        var dialog = new NetworkErrorDialog("gift", "trouble.update") { quit = { Active = storeUrl != "" } };
        if (storeUrl == "") return dialog;
        dialog.button.Label = new Localizer("trouble.update.store");
        dialog.button.ActionAsync = () => dialog.Get<Links>().OpenAsync(storeUrl);
        return dialog;
    }

    protected override void OnEnabled()
    {
        if (isOver is not null) InBackground(() => WaitAsync(isOver));
    }

    /// <param name="isOver">Asked at each press, too. The dialog stays until it says yes.</param>
    static NetworkErrorDialog StayUntil(Func<Task<bool>> isOver, string icon, string texts)
    {
        var dialog = new NetworkErrorDialog(icon, texts, isOver);
        dialog.button.ActionAsync = async () =>
        {
            if (await isOver()) dialog.Complete(true);
        };
        return dialog;
    }

    static string Short(string edition) => edition[..Math.Min(edition.Length, EditionLetters)];

    static LocalizerParams Plain(string text) => LocalizerParams.CreateUnlocalizedPlainText(text);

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
