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

namespace Kestrel.Tidewood.Game.Quests.Conversations;

/// <summary>What the people of the story say to each other and to the player.</summary>
sealed class ConversationFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new ConversationService());
        game.Scene("conversation/teaBreak", () =>
            new ConversationDialog(new(game.Options.Design.Conversations["teaBreak"])));
    }
}
