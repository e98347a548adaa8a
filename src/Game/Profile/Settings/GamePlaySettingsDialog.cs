/*
 * Shows a switch for guild invitations and one for each double-tap confirmation. The double-tap
 * values come from the settings service and are there at once; the invitation policy has to be
 * asked of the server, and a blocker covers the lines until the answer is in. The constructor
 * wires the switches, OnEnabled fills them and starts LoadAsync, and later changes go out through
 * the player requests.
 */
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Profile.Settings;

/// <summary>Switches that follow the player to other machines. One that the server refuses turns back.</summary>
sealed class GamePlaySettingsDialog : View<bool>
{
    readonly ToggleSlider invitations = new();
    /// <summary>
    /// Filled by DoubleTap while the constructor builds the lines, and read in OnEnabled to set
    /// each switch from its type.
    /// </summary>
    readonly Dictionary<DoubleTapButtonType, ToggleSlider> doubleTaps = [];
    /// <summary>
    /// Shares a node with the lines and takes the pointer while the profile loads, so that the
    /// player can't change a switch whose real state isn't known yet.
    /// </summary>
    readonly UiNode loadingBlocker = new()
    {
        BlocksPointer = true, Children = [new Spinner(120) { Align = Align.Center }],
    };

    public GamePlaySettingsDialog()
    {
        invitations.ChangedAsync = AllowInvitationsAsync;
        var lines = new Column
        {
            Spacing = 15,
            Children =
            [
                new SettingsLine("guild", "settings.invitations", invitations),
                new Localizer("settings.doubleTap") { Style = TextStyles.Soft, Margin = new(21, 12, 21, 0) },
                DoubleTap("gem", "settings.doubleTap.gems", DoubleTapButtonType.SpendingGems),
                DoubleTap("ticket", "settings.doubleTap.coupons", DoubleTapButtonType.SpendingCoupons),
                DoubleTap("handshake", "settings.doubleTap.help", DoubleTapButtonType.RequestHelp),
            ],
        };
        Add(new DialogFrame
        {
            Width = 960, Icon = "dice", Title = new Localizer("settings.gameplay"),
            Children = [new UiNode { Children = [lines, loadingBlocker] }],
        });
    }

    IGameSettingsService Settings => Get<IGameSettingsService>();

    protected override void OnEnabled()
    {
        foreach (var (type, toggle) in doubleTaps) toggle.Setup(Settings.IsDoubleTapSettingActive(type));
        Listen<RemoteKeyValueStorageUpdatedEvent>(_ =>
        {
            // Set silently because the value has just come from the storage; raising Changed would
            // send it straight back.
            foreach (var (type, toggle) in doubleTaps) toggle.SetSilently(Settings.IsDoubleTapSettingActive(type));
        });
        InBackground(LoadAsync);
    }

    /// <summary>
    /// The assignment in the argument both registers the switch and passes it to the line. Each
    /// type may be used only once, or the later switch would replace the earlier one in the
    /// dictionary.
    /// </summary>
    SettingsLine DoubleTap(string icon, string nameKey, DoubleTapButtonType type) =>
        new(icon, nameKey, doubleTaps[type] = new()
        {
            Changed = isOn =>
                InBackground(() => Get<IPlayerRequests>().TryAsync(Settings.UpdateDoubleTapSettingAsync(type, isOn))),
        });

    async Task LoadAsync()
    {
        loadingBlocker.Active = true;
        var request = new PlayerProfileRequest { PlayerId = Get<IPlayerService>().PlayerId.Current };
        // The blocker goes in the finally block, so a request that throws doesn't leave the dialog
        // covered.
        try
        {
            // Without a profile the switch stays as it was. The dialog may have been closed during
            // the wait, hence the check before touching it.
            if (await Get<IPlayerRequests>().AskAsync(request, invitations) is { } profile && !IsDestroyed)
                invitations.Setup(profile.JoinPolicy == PlayerJoinPolicyType.AllowInvitation);
        }
        finally
        {
            if (!IsDestroyed) loadingBlocker.Active = false;
        }
    }

    async Task AllowInvitationsAsync(bool isOn)
    {
        var policy = isOn ? PlayerJoinPolicyType.AllowInvitation : PlayerJoinPolicyType.DeclineInvitation;
        var isDone = await Get<IPlayerRequests>().TryAsync(new ChangePlayerJoinPolicyRequest { JoinPolicy = policy });
        // Goes back to the opposite of what was asked: switched on and refused, it returns to off.
        // Silently, or the return would count as a new choice and send a second request.
        if (!isDone && !IsDestroyed) invitations.SetSilently(!isOn);
    }
}
