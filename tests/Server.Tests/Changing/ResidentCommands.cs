using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class ResidentCommands : ChangingCommands
{
    const int Ann = 1, Ben = 2, Cid = 3, Rose = 11001, Pipe = 11002, Beach = 1, Cove = 2;

    protected override DesignData Design => TestDesign.With(new()
    {
        InventoryGroups = [new() { Id = InventoryGroupType.NpcPresents }],
        FeatureUnlocks = [new() { Id = FeatureUnlockType.Friendship }],
        NpcPresents = [new() { Id = new(Rose), Points = 10 }, new() { Id = new(Pipe), NpcIds = [new(Ben)] }],
        NpcOccupations = [new() { Id = new(Beach), WorldSlot = new(1) }, new() { Id = new(Cove), WorldSlot = new(2) }],
        Npcs = [Resident(Ann), Resident(Cid), Resident(Ben, new FriendshipRequirement { NpcId = new(Ann), Level = 2 })],
    }, TestDesign.Game.Constants with { MaxSpawnNPCperPeriod = 2, FriendshipPeriodDuration = 3600 });

    protected override ChangingCommand[] Cases =>
    [
        new(Greet(Ann))
        {
            Before = [Unlock, Greet(Ben)],
            Refused =
            {
                { Greet(Ben), StatusCode.AlreadyClaimed },
                { Greet(99), StatusCode.InvalidNpcId },
            },
        },
        new(Give(Ann, Rose))
        {
            Before = [Unlock, Add(Rose, 2), Add(Pipe, 1), Give(Ben, Rose)],
            Refused =
            {
                { Give(Ann, Pipe), StatusCode.InvalidItemId },
                { Give(Ben, Pipe), StatusCode.MaxAmountReached },
            },
        },
        new(LevelUp(Ann, 2))
        {
            Before = [Unlock, Points(Ann), Points(Ben)],
            Refused =
            {
                { LevelUp(Ann, 3), StatusCode.InvalidData },
                { LevelUp(Ben, 2), StatusCode.MissingNpcFriendship },
            },
        },
        new(Points(Ann))
        {
            Before = [Unlock],
            Refused =
            {
                { LevelUp(Ann, 2), StatusCode.NotEnoughProgress },
                { Give(Ann, Rose), StatusCode.NotEnoughResources },
            },
        },
        new(Places((Ann, Beach)))
        {
            Before = [Unlock, Add(Rose, 2), Greet(Ann), Give(Ben, Rose)],
            Refused =
            {
                { Greet(Cid), StatusCode.MaxAmountReached },
                { Give(Cid, Rose), StatusCode.MaxAmountReached },
                { Places((Ann, Cove)), StatusCode.InvalidPositionId },
                { Places((Ann, Beach), (Ben, Beach)), StatusCode.InvalidData },
                { Places([.. Enumerable.Repeat((Ann, Beach), 9)]), StatusCode.MaxAmountReached },
            },
        },
        new(new NpcFriendshipPeriodRemainingTimeCheatRequest { RemainingSeconds = 60 }),
    ];

    static UnlockFeatureRequest Unlock => new() { FeatureId = FeatureUnlockType.Friendship.Value };

    static NpcType Resident(int id, params FriendshipRequirement[] friends) => new()
    {
        Id = new(id),
        PossibleFriendshipOccupations = [new(Beach)],
        FriendshipLevels =
        [
            new() { FriendLevel = 1, GreetingPoints = 5, MaxGifts = 1 },
            new()
            {
                FriendLevel = 2, RequiredPoints = 20, FriendshipRequirements = [new() { Friendship = friends }],
                LevelRewards = [new(new(InventoryGroupType.NpcPresents, Pipe), 1)],
            },
        ],
    };

    static NpcGreetRequest Greet(int npc) => new() { NpcId = npc };

    static NpcPresentRequest Give(int npc, int present) => new() { NpcId = npc, PresentId = present };

    static NpcLevelUpRequest LevelUp(int npc, int level) => new() { NpcId = npc, Level = level };

    static NpcFriendshipPointCheatRequest Points(int npc) => new() { NpcId = npc, AdditionalPoints = 20 };

    static AddItemsCheatRequest Add(int present, int amount) =>
        new() { Item = { new ItemTransaction(new(InventoryGroupType.NpcPresents, present), amount).ToItemParam() } };

    static NpcFriendshipPeriodUpdateRequest Places(params (int Npc, int Place)[] drawn) => new()
    {
        NpcFriendshipParam =
        {
            from each in drawn
            select new NpcActiveFriendshipParam { NpcId = each.Npc, FriendshipPeriodPosition = each.Place },
        },
    };
}
