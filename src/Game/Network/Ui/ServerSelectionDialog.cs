/*
 * Lets a developer switch servers while the game runs. The button opens the dialog, which answers
 * with a delegate instead of switching by itself. ChooseAsync runs that delegate once pending
 * requests are done and the token has expired, then reconnects. The dialog offers four fixed
 * environments and a text field, whose last used content is kept in the save.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Game.Network.States;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network.Ui;

/// <summary>For developers: plays on another server until the game ends.</summary>
public sealed class ChooseServerButton : Button
{
    public ChooseServerButton()
    {
        Label = new Localizer("developer.server");
        ActionAsync = ChooseAsync;
    }

    async Task ChooseAsync()
    {
        // Taken before the first await, so the steps after the dialog don't have to read the
        // button's Stage again.
        var (tools, loop) = (Stage.Tools, Stage.Loop);
        // No answer means that the dialog was left without a choice; then the token, the server
        // and the connection stay as they are.
        if (await Get<IUiStackingService>().AskAsync(new ServerSelectionDialog()) is not { } choose) return;

        // What is on its way mustn't reach another server, and neither may the token.
        await loop.Until(() => !tools.Get<NetworkService>().HasPendingRequests);
        tools.Get<IAuthService>().ExpireCurrentAuthToken();
        // The server changes here, not when the dialog closes, and before Reconnect, so that the
        // new connection finds the new choice.
        choose(tools.Get<IServerEnvironmentService>());
        tools.Get<ConnectionProcess>().Reconnect();
    }
}

/// <summary>Answers with the choice of an environment, or of a server that was typed.</summary>
sealed class ServerSelectionDialog : View<Action<IServerEnvironmentService>>
{
    readonly TextField host = new() { Grow = 1, Limit = 253, Hint = new Localizer("developer.server.host") };
    readonly Button connect = new() { Label = new Localizer("developer.server.connect"), Colors = Palette.Orange };

    public ServerSelectionDialog()
    {
        connect.Action = CompleteWithHost;
        host.SubmittedAsync = _ => connect.PressAsync();
        Add(new DialogFrame
        {
            Width = 1200, Icon = "globe", Title = new Localizer("developer.server"),
            Children =
            [
                new Grid
                {
                    Columns = 4, Spacing = new(15),
                    Children =
                    [
                        Choice("developer.server.develop", ServerEnvironmentService.Develop),
                        Choice("developer.server.staging", ServerEnvironmentService.Staging),
                        Choice("developer.server.production", ServerEnvironmentService.Production),
                        Choice("developer.server.feature", ServerEnvironmentService.Feature),
                    ],
                },
                new Row { Spacing = 21, Children = [host, connect] },
            ],
        });
    }

    /// <summary>A server is called by its host, or by the address that it shows.</summary>
    public static ServerAddress? Read(string text) =>
        ServerAddress.TryParse(text, out var server) || ServerAddress.TryParseHost(text, out server) ? server : null;

    protected override void OnEnabled()
    {
        if (Get<ISaveService>().Get(SaveKeys.LastCustomEndpoint) is { Length: > 0 } last) host.Text = last;
        // Keeps the button available only while Read finds a server in the text. CompleteWithHost
        // relies on this where it takes the result as not null.
        Watch(host.Typed, text => connect.IsAvailable = Read(text) is not null);
    }

    /// <summary>
    /// Only prepares the switch: the delegate runs later, in ChooseAsync. The saved host stays
    /// untouched, so it is offered again next time.
    /// </summary>
    Button Choice(string text, string environment) =>
        new()
        {
            Label = new Localizer(text) { MaxLines = 1 },
            Action = () => Complete(to => to.SetCurrentSelectedEnvironment(environment, isApprovalEnvironment: false)),
        };

    void CompleteWithHost()
    {
        // Saves the text as typed, not the parsed address, since OnEnabled puts it back into the
        // field, where Read parses it anew.
        Get<ISaveService>().Set(SaveKeys.LastCustomEndpoint, host.Text);
        Get<ISaveService>().Save();
        // Read runs when ChooseAsync calls the delegate, after the dialog has been completed, and
        // not at the press.
        Complete(to => to.ChooseServer(Read(host.Text)!));
    }
}
