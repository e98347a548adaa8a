using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Quests.Conversations;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Quests.Friendships;

/// <summary>Whether the player has made any progress with any resident. It is only evaluated when asked.</summary>
/// <param name="needsPoints">Off, it says the opposite.</param>
public sealed class HasFriendshipPointsOnAnyNpcCondition(INpcService npcs, bool needsPoints) : AScriptableCondition
{
    public override bool IsConditionTrue() => npcs.Npcs.Any(npc => npc.Get<Friendship>().Points > 0) == needsPoints;
}
