using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network;

/// <summary>The account was opened elsewhere. Placement, edit mode, selection and dialogs are to be given up.</summary>
public sealed record LoginDetectedEvent : IGameEvent;

/// <summary>What features plug into the connection.</summary>
public static class NetworkSetup
{
    /// <summary>
    /// Runs in the background after each login, in the order of the features. Unlike
    /// <see cref="GameSetup.AtLogin"/> it holds up neither the loading screen nor the spinner.
    /// </summary>
    /// <param name="name">Of its step in the client funnel.</param>
    public static void AfterLogin(
        this GameSetup game, string name, Func<Task> run,
        ClientFunnelTrackingStepMode mode = ClientFunnelTrackingStepMode.TrackBoth) =>
        game.Add(new PostConnectionStep($"Online_{game.All<PostConnectionStep>().Count() + 1}_{name}", mode, run));

    /// <summary>
    /// Fills in fields of the login request, in the player's own world: other hosts needn't know them. A failure is
    /// logged, and the login goes on without.
    /// </summary>
    public static void AddToLogin(this GameSetup game, Action<LoginRequest> fill) => game.Add(new LoginDetail(fill));

    /// <summary>Asked by a device that a change of login has signed out. It closes once there is a token.</summary>
    public static void WhenSignedOut(this GameSetup game, Func<View<bool>> create) =>
        game.Add(new SignedOutScreen(create));

    /// <summary>For what can't go on after another session has played: the player can then only quit.</summary>
    public static void HideReconnectButtonWhile(this GameSetup game, Func<bool> isActive) =>
        game.Add(new ReconnectBlocker(isActive));
}

sealed record PostConnectionStep(
    string ClientFunnelTrackingStepName, ClientFunnelTrackingStepMode TrackingMode, Func<Task> RunAsync)
    : IClientFunnelTrackingStep;

sealed record LoginDetail(Action<LoginRequest> Fill);

sealed record SignedOutScreen(Func<View<bool>> Create);

sealed record ReconnectBlocker(Func<bool> IsActive);
