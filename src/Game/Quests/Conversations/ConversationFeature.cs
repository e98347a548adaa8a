using Kestrel.Tidewood.Design.Quests.Conversations;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Quests.Conversations;

/// <summary>What the people of the story say to each other and to the player.</summary>
sealed class ConversationFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new ConversationService());
        game.Scene("conversation/teaBreak", () => new ConversationDialog(new(TeaBreak())));
        game.Scene("conversation/answers", () => From(TeaBreak(), 2, OverlayStyle.DefaultBlackOverlay));
        game.Scene("conversation/thinking", () => From(TeaBreak(), 4, OverlayStyle.BottomTopOverlay));
        game.Scene("conversation/shouting", () => From(TeaBreak(), 6, OverlayStyle.NoOverlay));
        game.Scene("conversation/four", () => From(Named("aThreadToFollow"), 4, OverlayStyle.DefaultBlackOverlay));

        ConversationType TeaBreak() => Named("teaBreak");

        ConversationType Named(string name) => game.Options.Design.Conversations[name];

        static ConversationDialog From(ConversationType script, int step, OverlayStyle overlay) => new(new(script with
        {
            Gate = new() { MoreOrEqualTo = step },
            OverlayStyle = overlay,
            Steps = [.. script.Steps.Select(each => each with { TextAppearanceSpeedMultiplier = 4 })],
        }));
    }
}
