using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Events.CruiseShip.Ui;

/// <summary>Today's missions are used up: offers this one for gems, until the next cycle begins.</summary>
sealed class CruiseShipDailyQuotaReachedDialog(int serverMissionId) : View<bool>
{
    protected override void OnCreated()
    {
        var cruise = Get<ICruiseShipService>();
        var constants = Get<IBalancingDataService>().Current.Constants;
        var completed = cruise.GetCompletedMissionAmountAndMissionLimit().Completed;
        Add(new DialogFrame
        {
            Icon = "cruise-ship", Title = new Localizer("cruise.quota.title"), Width = 840,
            Children =
            [
                new Localizer("cruise.daily", completed, completed) { Style = TextStyles.Heading },
                new Localizer("cruise.quota.text") { Margin = new(45, 0) },
                new TimerDisplayHolder
                {
                    EndTimestamp = cruise.NextCycleUpdateTimestamp, Ended = CompleteWithDefault, AlignX = Align.Center,
                },
                new CostButton
                {
                    Text = CreateText("cruise.quota.buy"), AlignX = Align.Center, ActionAsync = BuyAsync,
                    Cost = new(constants.HardCurrency, constants.CruiseTournamentExtraMissionCost),
                },
            ],
        });
    }

    async Task BuyAsync()
    {
        var picking = Get<ICruiseShipService>().PickMissionAsync(serverMissionId, buyMission: true);
        if (await Get<IPlayerRequests>().TryAsync(picking)) CompleteWithDefault();
    }
}
