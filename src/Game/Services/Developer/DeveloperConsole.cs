/*
 * Lets a developer pick a command, edit its request as text, send it and read the answer. The
 * constructor makes a button per command, and pressing one runs Select, which stores the choice
 * and loads that command's template into the editor. SendAsync sends the edited text for the
 * stored choice, shows the response or the failure's message, and has the player's state fetched
 * again after a response. The rows below the editor change server and identity, and restart the
 * game.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.Ui;
using Kestrel.Tidewood.Game.Services.Cloud;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Services.Developer;

/// <summary>Sends any developer command, and changes who this machine is.</summary>
sealed class DeveloperConsole : View<bool>
{
    /// <summary>
    /// Caps both the typed request and the shown part of a response: of 10000 characters, the first
    /// 4000 are displayed.
    /// </summary>
    const int MaxTextLength = 4000;

    readonly Dictionary<Command, Button> buttons;
    readonly Label name = new() { Style = TextStyles.Heading with { Align = TextAlign.Left }, Grow = 1, MaxLines = 1 };
    readonly TextField request = new() { Name = "request", AllowsLines = true, Height = 240, Limit = MaxTextLength };
    readonly Label answer = new() { Style = TextStyles.Body with { Align = TextAlign.Left }, AlignY = Align.Start };
    readonly Button send = new() { Label = new Localizer("developer.send"), Colors = Palette.Orange, MinWidth = 240 };
    readonly CheckBox skipPelletDrop = new() { Label = new Localizer("developer.skipPellets") };
    /// <summary>
    /// The command that SendAsync sends. It has to be a key of buttons, because Select looks up the
    /// old value before it stores the new one.
    /// </summary>
    Command selected;

    public DeveloperConsole(Secrets secrets)
    {
        // The label drops "Cheat" but Name keeps the full code, so AddItemsCheat reads "AddItems"
        // and is still found by a search for "cheat".
        buttons = CheatCommands.All.ToDictionary(command => command, command => new Button
        {
            Name = $"{command.Code}", Height = 60, Radius = 21, Action = () => Select(command),
            Label = new() { Text = $"{command.Code}".Replace("Cheat", ""), MaxLines = 1 },
        });
        // The assignment inside the argument runs before the call. Without it, Select would look
        // up an unset previous command. Here the previous and the new command are the same, so its
        // button turns blue and then orange.
        Select(selected = Commands.Of<AddItemsCheatRequest>());
        send.ActionAsync = SendAsync;
        // Submitting the field presses the button instead of calling SendAsync, so both ways of
        // sending take the same path.
        request.SubmittedAsync = _ => send.PressAsync();
        Children =
        [
            new DialogFrame
            {
                Title = new Localizer("developer.title"), Icon = "wrench", Width = 1740,
                Children =
                [
                    new Row { Spacing = 30, Height = 600, Children = [CommandList(), Editor()] },
                    new UseRealDeviceIdToggle(secrets) { Active = UseRealDeviceIdToggle.IsOffered },
                    new Row
                    {
                        Spacing = 21, Gather = Align.Center,
                        Children =
                        [
                            new ChooseServerButton(),
                            new DeliverPushMessageButton(),
                            new DeleteSavedDeviceIdButton(secrets),
                            new DeleteDevicePrefsButton(secrets),
                            new Button
                            {
                                Label = new Localizer("developer.restart"),
                                Action = () => Get<IRestartAppHandler>().RestartApplication(),
                            },
                        ],
                    },
                ],
            },
        ];
    }

    UiNode CommandList() => new Column
    {
        Width = 660, Spacing = 15,
        Children =
        [
            new TextField { Name = "search", Hint = new Localizer("developer.search"), Limit = 64, Changed = Filter },
            new ScrollArea
            {
                Grow = 1, Content = new Column { Spacing = 9, Padding = new(9, 6), Children = [.. buttons.Values] },
            },
        ],
    };

    UiNode Editor() => new Column
    {
        Width = 978, Spacing = 15,
        Children =
        [
            new Row { Spacing = 21, Children = [name, skipPelletDrop, send] },
            request,
            new Panel
            {
                Style = Plates.Hollow, Grow = 1, Padding = new(24, 12),
                Children = [new ScrollArea { Content = answer }],
            },
        ],
    };

    /// <summary>
    /// Hides buttons without touching the selection, so a command stays ready to send while its
    /// button is filtered out. A blank search brings all buttons back, since every name contains
    /// the empty string.
    /// </summary>
    void Filter(string search)
    {
        foreach (var button in buttons.Values)
            button.Active = button.Name.Contains(search.Trim(), StringComparison.OrdinalIgnoreCase);
    }

    void Select(Command command)
    {
        // The old button loses its highlight before selected is overwritten. In the other order it
        // would stay orange beside the new one.
        buttons[selected].Colors = Palette.Blue;
        selected = command;
        buttons[selected].Colors = Palette.Orange;
        name.Text = $"{command.Code} ({(int)command.Code})";
        // Replaces whatever was typed for the previous command, so the text always starts from the
        // template of the command that will be sent.
        request.SetTextWithoutNotify(CheatCommands.Template(command));
        skipPelletDrop.Active = command.Code == CommandCode.AddItemsCheat;
        answer.Text = "";
    }

    /// <summary>
    /// Takes the inventory changes that belong to this response and lets them fly as pellets from
    /// the middle of the window.
    /// </summary>
    void DropPellets(object response)
    {
        var changes = Get<IPlayerInventoryService>().TakeChangesBy(response);
        Get<IFlyingRewardPelletService>().DropPellets(
            changes.Select(change => change.ToItemTransaction()), Get<UiRoot>().WindowBounds.Center);
    }

    async Task SendAsync()
    {
        try
        {
            var response = await CheatCommands.SendAsync(Get<INetworkService>(), selected, request.Text);
            // Tests the response and not selected, which may have changed while the answer was
            // awaited.
            if (response is AddItemsCheatResponse && !skipPelletDrop.IsOn) DropPellets(response);
            var text = $"{response}";
            // Min keeps the range inside a short text: 120 characters give 0..120, where a fixed
            // 0..4000 would throw.
            answer.Text = $"{StatusCode.Ok} {text[..Math.Min(text.Length, MaxTextLength)]}";

            // No feature listens for these answers, so the whole state is fetched again.
            await Get<IPlayerGameState>().RefreshAsync();
        }
        catch (Exception failure)
            when (failure is IOException or NetworkException or WebsocketConnectionLostException or TimeoutException)
        {
            // The refresh is inside the same try, so if it fails with one of these exceptions, its
            // message replaces the answer shown before. Other exceptions pass on to whoever awaits
            // the task.
            answer.Text = failure.Message;
        }
    }
}
