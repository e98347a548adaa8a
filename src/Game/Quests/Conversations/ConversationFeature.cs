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
        game.Scene("conversation/answers", () => From(2, OverlayStyle.DefaultBlackOverlay));
        game.Scene("conversation/thinking", () => From(4, OverlayStyle.BottomTopOverlay));
        game.Scene("conversation/shouting", () => From(6, OverlayStyle.NoOverlay));

        ConversationType TeaBreak() => game.Options.Design.Conversations["teaBreak"];

        ConversationDialog From(int step, OverlayStyle overlay) => new(new(TeaBreak() with
        {
            Gate = new() { MoreOrEqualTo = step },
            OverlayStyle = overlay,
            Steps = [.. TeaBreak().Steps.Select(each => each with { TextAppearanceSpeedMultiplier = 4 })],
        }));
    }
}
