using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Events;
using Kestrel.Tidewood.Server.Quests;
using Kestrel.Tidewood.Server.Shop.Offers;

namespace Kestrel.Tidewood.Server.PiggyBanks;

/// <summary>One bank for each run of its event. Orders fill it, and from its milestone on it is for sale.</summary>
sealed class PiggyBankFeature(DesignData design, Clock clock, Calendar calendar, RequirementChecker requirements)
    : Feature, IOfferSource
{
    public override void AddToGameState(Player player, PlayerGameStateResponse state) =>
        state.PiggyBank = OpenBankOf(player)?.ToParam();

    public override void OnFact(Player player, Fact fact)
    {
        if (fact is OrderFulfilled && design.Constants.PiggyBankGems is { } gems
            && OpenBankOf(player) is { Room: > 0 } bank && bank.Run.IsActiveAt(clock.Now))
            player.Inventory.Earn(new ItemTransaction(gems, bank.Type.GemsPerOrder));
    }

    /// <summary>Also once the last chance was seen: the client says so while its dialog may still be open.</summary>
    public IEnumerable<OfferRun> OffersFor(Player player) =>
        LatestOf(player) is { IsForSale: true, Type.RelatedOfferId: { } offer } bank
        && bank.Type.VariantFor(design, bank.Saved.ShiftLevel) is { } variant
            ? [new(offer, bank.Run.Start, bank.LastChanceEnd, variant.SpecificationId)]
            : [];

    /// <summary>A receipt whose bank is gone pays the least that the bank can have held.</summary>
    public void OnSale(Player player, Sale sale)
    {
        if (design.PiggyBanks.FirstOrDefault(each => each.RelatedOfferId == sale.Offer.Id) is not { } type) return;
        if (LatestOf(player) is { IsForSale: true } bank && Sells(bank.Content) && bank.Type == type)
        {
            bank.Saved.IsBought = true;
            Pay(bank.Content, bank.Saved.Progress);
        }
        else if (type.ShiftLevelContent.FirstOrDefault(Sells) is { } content) Pay(content, content.MilestoneThreshold);

        bool Sells(PiggyBankContent row) => type.VariantFor(design, row.ShiftLevel) == sale.Variant;

        void Pay(PiggyBankContent row, int gems) =>
            sale.Rewards.AddRange([new(design.Constants.HardCurrency, gems), .. row.Rewards]);
    }

    [Command(CommandCode.PiggyBankInfo)]
    PiggyBankInfoResponse GetPiggyBank(Player player, PiggyBankInfoRequest request) =>
        new() { PiggyBank = OpenBankOf(player)?.ToParam() };

    /// <summary>Takes all gems, also those that no bank has room for.</summary>
    [Command(CommandCode.ProgressPiggyBank)]
    ProgressPiggyBankResponse Fill(Player player, ProgressPiggyBankRequest request)
    {
        var bank = OpenBankOf(player);
        if (design.Constants.PiggyBankGems is { } gems && player.Inventory.GetAmount(gems) is > 0 and var held)
        {
            player.Inventory.Adjust(new ItemTransaction(gems, -held));
            if (bank is not null) SetProgress(player, bank, bank.Saved.Progress + (int)Math.Min(held, bank.Room));
        }
        return new() { PiggyBank = bank?.ToParam() };
    }

    [Command(CommandCode.MarkLastPiggyBankChanceAsSeen)]
    MarkLastPiggyBankChanceAsSeenResponse Close(Player player, MarkLastPiggyBankChanceAsSeenRequest request)
    {
        player.Get<PiggyBankState>().Latest?.IsLastChanceSeen = true;
        return new();
    }

    [Command(CommandCode.ClearPiggyBankCheat)]
    ClearPiggyBankCheatResponse Clear(Player player, ClearPiggyBankCheatRequest request)
    {
        player.Get<PiggyBankState>().Latest = null;
        OfferFeature.AnnounceChange(player);
        return new() { PiggyBank = OpenBankOf(player)?.ToParam() };
    }

    static void SetProgress(Player player, Bank bank, int progress)
    {
        var wasForSale = bank.IsForSale;
        bank.Saved.Progress = progress;
        if (bank.IsForSale != wasForSale) OfferFeature.AnnounceChange(player);
    }

    Bank? OpenBankOf(Player player) =>
        LatestOf(player) is { Saved: { IsBought: false, IsLastChanceSeen: false } } bank
        && clock.Now < bank.LastChanceEnd
            ? bank
            : null;

    /// <summary>The first contact with a run begins its bank.</summary>
    Bank? LatestOf(Player player)
    {
        var state = player.Get<PiggyBankState>();
        var running = calendar.Running.FirstOrDefault(each =>
            design.Events[each.Event] is { RelatedPiggyBankId: not null } host
            && requirements.Meets(player, host.Requirements));
        if (running is not null && running.Id != state.Latest?.RunId) state.Latest = Begin(player, running);
        return state.Latest is { } saved && calendar.Find(saved.RunId) is { } run
            && design.PiggyBanks.Find(saved.Type) is { } type
            && type.TryGetShiftLevelContent(saved.ShiftLevel, out var content)
                ? new(saved, type, content, run)
                : null;
    }

    SavedPiggyBank? Begin(Player player, EventRun run)
    {
        var type = design.PiggyBanks[design.Events[run.Event].RelatedPiggyBankId!.Value];
        return type.TryGetShiftLevelContent(player.Profile.ShiftLevel, out var content)
            ? new() { Type = type.Id, RunId = run.Id, ShiftLevel = content.ShiftLevel, Progress = content.InitialHC }
            : null;
    }

    sealed record Bank(SavedPiggyBank Saved, PiggyBankType Type, PiggyBankContent Content, EventRun Run)
    {
        public int LastChanceEnd => (int)Math.Min(int.MaxValue, (long)Run.End + Type.LastChanceDuration);

        public int Room => Math.Max(0, Content.MaxHC - Saved.Progress);

        public bool IsForSale => !Saved.IsBought && Saved.Progress >= Content.MilestoneThreshold;

        public PiggyBankParam ToParam() => new()
        {
            BalancingId = Type.Id.Value, ShiftLevel = Saved.ShiftLevel, EventId = Run.Id,
            LastChanceEndTime = LastChanceEnd, Progress = Saved.Progress,
        };
    }
}
