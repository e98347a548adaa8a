using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Friendships;

/// <summary>A resident and the occupation that says where they stand in a period.</summary>
public readonly record struct FriendshipPlace(Id<NpcType> Npc, int OccupationDefinitionId);

/// <summary>Mirrors the server's friendships into the residents' entities, and opens the friendship dialog.</summary>
public interface IFriendshipService
{
    IFriendshipServiceInteractions Interactions { get; }
    IFriendshipServiceRequirementChecker RequirementChecker { get; }

    /// <summary>Takes over the server's whole list. Residents that it doesn't name keep what they have.</summary>
    void SetFriendships(int periodEnd, IReadOnlyDictionary<Id<NpcType>, NpcParam> friendships);

    void SetPeriodEndTimestamp(int periodEnd);

    void UpdateFriendship(NpcParam friendship);

    bool TryGetFriendshipForNpc(Id<NpcType> npc, out Friendship friendship);

    /// <summary>Draws others for the places of these; the rest of the period's residents stay.</summary>
    void ReplaceFriendshipNpc(IReadOnlyCollection<Id<NpcType>> npcs);

    /// <summary>Draws anew, with these among the result.</summary>
    void SpawnSpecificNpcs(IReadOnlyList<FriendshipPlace> places);

    /// <summary>Ends when the dialog is closed.</summary>
    Task ShowFriendshipDialogAsync(Npc npc, Friendship friendship);
}

/// <summary>What the player does with a resident. Each task gives the friendship as it is afterwards.</summary>
public interface IFriendshipServiceInteractions
{
    /// <summary>Whether one of the period's residents stands there and waits to be greeted.</summary>
    /// <param name="npc">-1 if none does.</param>
    bool IsGreetableFriendshipNpcAvailable(out Id<NpcType> npc);

    Task<Friendship> TryGreetNpcAsync(Id<NpcType> npc);

    Task<Friendship> TryGivePresentToNpcAsync(Id<NpcType> npc, Id<NpcPresentType> present);

    /// <summary>The caller checks the requirements first.</summary>
    Task<Friendship> LevelUpFriendshipAsync(Id<NpcType> npc);
}

/// <summary>The rules of friendship levels, for what is shown and asked. The server decides.</summary>
public interface IFriendshipServiceRequirementChecker
{
    bool AreAllRequirementsForNextLevelMet(int level, int points, NpcType npc);

    /// <summary>With the points of a greeting that is still to come.</summary>
    bool AreAllRequirementsForNextLevelMetAfterGreeting(Friendship friendship, NpcType npc);

    /// <summary>At the highest level: whether the points reach that one.</summary>
    bool IsPointRequirementForNextLevelMet(int level, int points, NpcType npc);

    /// <summary>Whether the friendships with other residents suffice.</summary>
    bool IsFriendshipRequirementMet(FriendshipLevel level);

    bool IsPlayerLevelRequirementMet(FriendshipLevel level);

    /// <summary>Whether a greeting brings the friendship on: never at the highest level.</summary>
    bool IsGreetingAvailable(Friendship friendship, NpcType npc);
}
