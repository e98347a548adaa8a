using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.PiggyBanks;

sealed class PiggyBankState : IPlayerState
{
    public static string Domain => "piggyBank";

    /// <summary>Kept after its end: a late receipt must still find its gems.</summary>
    public SavedPiggyBank? Latest { get; set; }
}

sealed class SavedPiggyBank
{
    public Id<PiggyBankType> Type { get; init; }
    public int RunId { get; init; }

    /// <summary>The player's when it began.</summary>
    public int ShiftLevel { get; init; }

    public int Progress { get; set; }
    public bool IsBought { get; set; }
    public bool IsLastChanceSeen { get; set; }
}
