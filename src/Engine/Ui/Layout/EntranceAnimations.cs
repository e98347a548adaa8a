using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;

namespace Kestrel.Tidewood.Engine.Ui.Layout;

/// <summary>
/// Ways for parts of the interface to come and go. Whoever waits for one goes on when another begins.
/// </summary>
public static class EntranceAnimations
{
    extension(UiNode node)
    {
        /// <summary>Switches it on and lets it slide to its place.</summary>
        /// <param name="from">In layout units, as seen from its place.</param>
        public Task EnterAsync(Vector2 from, float seconds = .3f)
        {
            if (!node.Active)
            {
                node.Position = new(from, 0);
                node.Opacity = 0;
            }
            node.Active = true;
            node.IgnoresLayout = false;
            node.Interactable = true;
            Tween.Fade(node, 1, seconds / 2);
            return End(Tween.Move(node, Vector3.Zero, seconds, Ease.OutBack));
        }

        /// <summary>Lets it slide away, deaf and without taking up room, and switches it off.</summary>
        public Task LeaveAsync(Vector2 to, float seconds = .2f)
        {
            if (!node.Active) return Task.CompletedTask;
            node.IgnoresLayout = true;
            node.Interactable = false;
            Tween.Fade(node, 0, seconds);
            return End(Tween.Move(node, new(to, 0), seconds, Ease.InQuad).OnEnd(() => node.Active = false));
        }
    }

    static Task End(Tween tween) => Task.WhenAny(tween.Ended);
}
