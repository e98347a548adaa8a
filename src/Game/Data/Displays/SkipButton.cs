using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>
/// Ends a waiting time for gems. The price falls with the time that is left; when none is left, nothing is for sale.
/// The action checks whether the player can pay, and pays.
/// </summary>
public class SkipButton(SkipTimerType type, int endTimestamp) : CostButton, IUpdated
{
    /// <summary>Whether the player is asked before the action runs.</summary>
    public bool AsksFirst { get; init; } = true;

    /// <summary>In server time.</summary>
    public int EndTimestamp { get; set; } = endTimestamp;

    protected override bool SpendsAtOnce => !AsksFirst;

    public void Update(float delta)
    {
        var left = EndTimestamp - Get<ITimeService>().CurrentUtcTimestampInt;
        var design = Get<IBalancingDataService>().Current;
        IsAvailable = left > 0;
        Cost = new(design.Constants.HardCurrency, Prices.Skip(design, left));
    }

    protected override void OnEnabled()
    {
        Update(0);
        base.OnEnabled();
    }

    protected override async Task RunAsync()
    {
        var isSure = !AsksFirst
            || await Get<IUiStackingService>().AskAsync(new SkipTimerConfirmationDialog(type, EndTimestamp));
        // Where a dialog has ended meanwhile, the waiting has, too: nobody pays for it.
        if (isSure && FindAbove<View>() is not { Ended.IsCompleted: true }) await base.RunAsync();
    }
}
