using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Quests.Conversations;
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
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Quests.Npcs;

/// <summary>The residents: who they are, and where they stand.</summary>
sealed class NpcFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new NpcService());
        game.System<NpcActiveOccupationSystem>();
        game.System<NpcSpawnSystem>();
        foreach (var model in game.Options.Design.Npcs.Select(npc => npc.View).Distinct())
            game.View(model, () => new NpcView(model));
    }
}
