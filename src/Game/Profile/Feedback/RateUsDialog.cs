/*
 * Asks for a rating and sends the player on according to it, and offers a condition that tells
 * whether this dialog has been seen. The star buttons report to Select, which keeps the number and
 * makes the confirm button available once it isn't 0. ConfirmAsync closes the dialog and opens the
 * feedback dialog, the store or a notice. Creating the dialog sets a remote flag, and
 * HasSeenRateUsDialogCondition reads the same flag.
 */
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Guilds.Projects.Ui;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Feedback;

/// <summary>Asks for one to five stars. A good rating leads to the store, a poor one to the feedback dialog.</summary>
sealed class RateUsDialog : View<bool>
{
    const int MostStars = 5, ShowFeedbackIfSelectionLowerThan = 4;

    readonly Button confirm = new() { Label = new Localizer("rating.confirm"), Colors = Palette.Orange };
    int selectedValue;

    protected override void OnCreated()
    {
        var stars = new GuildProjectDifficultyIncrementDecrementButtons { AlignX = Align.Center };
        stars.Setup(new(1, MostStars, selectedValue, Select, Select, Select));
        // Begins with 0 stars, below the range of 1 to 5 given to the buttons, so confirm is
        // refused until the player picks.
        Select(selectedValue);
        confirm.MinWidth = 270;
        confirm.AlignX = Align.Center;
        confirm.ActionAsync = ConfirmAsync;
        confirm.Refused = () =>
            Get<IFloatingTextService>().ShowText(confirm, LocalizerParams.CreateText("rating.choose"));
        Add(new DialogFrame
        {
            Width = 840, Icon = "star", Title = new Localizer("rating.title"),
            Children = [new IconView("island", 150), new Localizer("rating.text"), stars, confirm],
        });

        // Set on creation rather than on confirming, so a player who closes the dialog without
        // rating counts as having seen it.
        Get<IRemoteKeyValueStorageService>().Set(RemoteKeys.SeenRateUsDialog, true);
    }

    void Select(int stars)
    {
        selectedValue = stars;
        confirm.IsAvailable = stars != 0;
    }

    async Task ConfirmAsync()
    {
        var views = Get<IUiStackingService>();
        var store = Get<IAppStoreUrlProvider>().StoreUrl;
        Complete(true);

        // With the limit of 4, a rating of 3 leads to feedback and one of 4 goes on to the store.
        if (selectedValue < ShowFeedbackIfSelectionLowerThan)
            await views.AskAsync(new FeedbackDialog { FeedbackSource = WexoTrackingFeedbackSource.RatingFeedback });
        else if (store == "")
            await views.AskAsync(new SingleButtonDialog("rating.noStore") { Picture = "heart" });
        else if (!await Get<Links>().OpenAsync(store))
            await views.AskAsync(
                new SingleButtonDialog("noBrowser.notice", LocalizerParams.CreateUnlocalizedPlainText(store)));
    }
}

public sealed class HasSeenRateUsDialogCondition : EventCondition
{
    /// <summary>
    /// With checkForUnseen the test is turned round: it holds while the flag is false.
    /// </summary>
    public HasSeenRateUsDialogCondition(
        IEventsDispatcher events, IRemoteKeyValueStorageService values, bool checkForUnseen = false)
        : base(events, () => values.Get(RemoteKeys.SeenRateUsDialog) != checkForUnseen) =>
        On<RemoteKeyValueStorageUpdatedEvent>();
}
