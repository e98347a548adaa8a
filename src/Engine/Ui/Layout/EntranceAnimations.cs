using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;

namespace Kestrel.Tidewood.Engine.Ui.Layout;

/// <summary>
/// Slide-in and slide-out animations for interface nodes. Starting one completes the wait for the previous one.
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

        /// <summary>Slides it out, not interactable and ignored by the layout, then switches it off.</summary>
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
