using System.Text.Json.Serialization;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Quests;

/// <summary>The player's friendships, and the period in which greetings and presents are counted.</summary>
sealed class ResidentState : IPlayerState
{
    public static string Domain => "residents";

    /// <summary>0 before the first period.</summary>
    public int PeriodEnd { get; set; }

    /// <summary>Only those who have ever had a place, a greeting or a present.</summary>
    public List<Resident> Residents { get; set; } = [];

    /// <summary>For reading: one who isn't stored yet stays so.</summary>
    public Resident Find(Id<NpcType> npc) => Residents.Find(resident => resident.Npc == npc) ?? new() { Npc = npc };

    public Resident GetOrAdd(Id<NpcType> npc)
    {
        var resident = Find(npc);
        if (!Residents.Contains(resident)) Residents.Add(resident);
        return resident;
    }

    public void BeginPeriod(int end)
    {
        PeriodEnd = end;
        foreach (var resident in Residents)
        {
            resident.IsGreeted = false;
            resident.PresentsGiven = 0;
            resident.HasTime = false;
        }
    }
}

sealed class Resident
{
    public Id<NpcType> Npc { get; set; }
    public int Level { get; set; } = 1;
    public int Points { get; set; }
    public bool IsGreeted { get; set; }
    public int PresentsGiven { get; set; }
    public Id<NpcOccupationDefinition>? Place { get; set; }

    /// <summary>Can be greeted and given presents in this period. Decided when they come.</summary>
    public bool HasTime { get; set; }

    /// <summary>In this period.</summary>
    [JsonIgnore]
    public bool WasMet => IsGreeted || PresentsGiven > 0;

    public void AddPoints(int points) => Points = (int)Math.Clamp((long)Points + points, 0, int.MaxValue);

    public NpcParam ToParam() => new()
    {
        NpcId = Npc.Value,
        FriendshipPoints = Points,
        FriendshipLevel = Level,
        FriendshipPeriodGivenPresents = PresentsGiven,
        FriendshipPeriodGreetingIsAvailable = !IsGreeted,
        FriendshipPeriodPosition = Place?.Value ?? 0,
    };
}
