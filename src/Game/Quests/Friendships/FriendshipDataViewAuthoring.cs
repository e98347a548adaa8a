/*
 * Spawns the entity that carries a friendship indicator as a child of a resident's figure. It
 * copies what it needs from the parent and stores the resident's id together with the indicator in
 * FriendshipDataViewManaged. UpdateFriendshipDataViewsSystem finds that component later and passes
 * the friendship on through IFriendshipDataView, so nothing is filled in here.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Sync;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Quests.Npcs;

namespace Kestrel.Tidewood.Game.Quests.Friendships;

/// <summary>Shows one resident's friendship.</summary>
interface IFriendshipDataView
{
    void UpdateData(Id<NpcType> npc, Friendship friendship);
}

readonly record struct FriendshipDataViewManaged(Id<NpcType> NpcId, IFriendshipDataView View);

/// <summary>Hangs the friendship indicator over a resident's figure. A tap on it goes to the resident.</summary>
sealed class FriendshipDataViewAuthoring : AEntitySpawnDefinition
{
    /// <summary>
    /// The sign follows the figure's position and goes when the figure is disabled or destroyed.
    /// </summary>
    protected override DataSyncOptions ParentLinkSyncOptions =>
        DataSyncOptions.Position | DataSyncOptions.DisableAndDestruction;

    protected override void SetComponentData(Entity entity, Entity parent)
    {
        // Without a resident there is no id to look a friendship up by, so the entity gets no
        // indicator at all.
        if (!parent.TryGet<Npc>(out var npc))
        {
            Log.Error<FriendshipDataViewAuthoring>($"Could not find npc component in parent entity {parent}");
            return;
        }

        var indicator = new FriendshipIndicator();
        // The parent's InteractionForward is copied, so that a tap on the sign counts for the same
        // target as the figure's own.
        entity.Set(parent.Get<WorldPosition>()).Set<LocalPosition>().Set<DisabledByType>().Set<PlayerOwnedTag>()
            .Set(parent.Get<InteractionForward>()).Set(new FriendshipDataViewManaged(npc.Id, indicator))
            .HangSign(indicator, NpcView.Height);
    }
}
