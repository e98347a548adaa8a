using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Checks;

/// <summary>Shows what the player lacks, and sells it for gems. Answers whether the player has it now.</summary>
sealed class MissingResourcesDialog(IReadOnlyList<ItemAmount> missing) : View<bool>
{
    MissingResourcesLayout layout = null!;

    /// <summary>The player only asks for more, and lacks nothing.</summary>
    public bool IsWish { get; init; }

    /// <summary>False: the player only agrees to the price, and the command that asked pays it.</summary>
    public bool ShouldBuyMissingResources { get; init; } = true;

    /// <summary>Gems among the costs themselves, which the purchase must leave.</summary>
    public long ReservedHardCurrency { get; init; }

    protected override void OnCreated()
    {
        var design = Get<IBalancingDataService>().Current;
        layout = Add(new MissingResourcesLayout(design, missing, Prices.Shortfall(design, missing), IsWish));
        layout.Buy.ActionAsync = BuyAsync;
        layout.Leave.ActionAsync = LeaveAsync;
    }

    async Task BuyAsync()
    {
        var price = layout.Buy.Cost!.Value;
        if (!await Get<IRequirementService>().CanPayAsync(price, price with { Amount = ReservedHardCurrency })) return;
        if (!ShouldBuyMissingResources)
        {
            Complete(true);
            return;
        }
        var answer = await Get<IPlayerRequests>().AskAsync(new BuyResourcesRequest
        {
            RequestedBuyItem = { missing.Select(item => item.ToParam()) },
            ExpectedCostItem = layout.Buy.Cost!.Value.ToParam(),
        }, layout.Buy);
        if (answer is not null) Complete(true);
    }

    Task LeaveAsync()
    {
        Complete(false);
        return Task.CompletedTask;
    }
}
