using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>From <see cref="FirstMilestone"/> on the bank can be bought.</summary>
public enum PiggyBankFillType { None = 0, FirstMilestone = 50, Full = 100 }

/// <param name="ProgressChange">0 when the bank is gone.</param>
public sealed record PiggyBankUpdatedEvent(int ProgressChange) : IGameEvent;

public sealed record PiggyBankFillTypeChangedEvent(PiggyBankFillType FillType) : IGameEvent;

/// <summary>Gems that pile up during an event, and can be bought until a last chance after it has passed.</summary>
public interface IPiggyBankService
{
    /// <summary>What the player earns for the bank; null in a game without one.</summary>
    ResourceType? PiggyBankGemResourceBalancingAsset { get; }

    PiggyBankFillType GetCurrentPiggyBankFillType();

    bool TryGetActivePiggyBankEvent([NotNullWhen(true)] out EventParam? run);

    /// <summary>Also during the last chance.</summary>
    bool HasActivePiggyBank();

    Task GetPiggyBankInfoAsync();

    /// <summary>Explains a new bank first. Ends when the dialogs are closed.</summary>
    Task OpenPiggyBankDialogAsync();

    /// <summary>Has the server put the gems that the player holds into the bank.</summary>
    Task ProgressPiggyBankAsync();

    void SetPiggyBankData(PiggyBankParam? piggyBank);

    int GetCurrentPiggyBankProgress();

    bool HasPiggyBankBeenSeen();

    /// <summary>The end of its event; 0 once that is over.</summary>
    int GetCurrentPiggyBankEndTimestamp();

    /// <summary>The server then closes the bank; here it stays until the server tells of another.</summary>
    Task MarkPiggyBankLastChanceAsSeenAsync();

    bool TryGetCurrentPiggyBankBalancingAsset([NotNullWhen(true)] out PiggyBankType? type);

    bool TryGetCurrentPiggyBankContent([NotNullWhen(true)] out PiggyBankContent? content);

    bool TryGetCurrentPiggyBankPaymentOfferPackage([NotNullWhen(true)] out PaymentOfferPackage? package);

    /// <summary>Only after the event, and for a bank that can be bought.</summary>
    Task OpenLastChanceDialogIfPossibleAsync();
}

/// <summary>Time alone doesn't update it; only news of the bank does.</summary>
public sealed class HasActivePiggyBankCondition : EventCondition
{
    public HasActivePiggyBankCondition(IEventsDispatcher events, IPiggyBankService bank)
        : base(events, bank.HasActivePiggyBank) => On<PiggyBankUpdatedEvent>();
}
