using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Tutorial;
using Kestrel.Tidewood.Game.Tutorial.Presentation;

namespace Kestrel.Tidewood.Game.Tests.Play;

/// <summary>While a lesson leads, a player does what it points at and leaves everything else alone.</summary>
static class Learning
{
    extension(Islander player)
    {
        /// <summary>Answers whether a lesson leads.</summary>
        public bool TryFollowLesson()
        {
            if (!player.Get<ITutorialService>().IsNonWaitingTutorialGuidanceActive) return false;
            if (player.Hand.Find<UiFloatingArrowBehaviour>(arrow => arrow.Target is { IsEnabled: true }) is { } arrow)
                player.Press(arrow.Target);
            else if (player.Get<Engine.Entities.World>().With<TutorialArrowTag>().First is { } pointer)
                player.Island.FlyToAndTap(pointer);
            else if (player.Hand.Find<TutorialWidget>() is { } words) player.Hand.ClickAt(words.WindowBounds.Center);
            player.Hand.RunFor(.5);
            return true;
        }
    }
}
