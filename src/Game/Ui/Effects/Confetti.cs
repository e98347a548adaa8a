using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;

namespace Kestrel.Tidewood.Game.Ui.Effects;

/// <summary>Coloured paper from two poppers in the lower corners of whatever it fills.</summary>
public sealed class Confetti : UiNode
{
    /// <summary>Seconds between the poppers, so that they don't fire in the same instant.</summary>
    const float Between = .12f;

    readonly Popper left = new(1), right = new(-1);

    public Confetti() => Children = [left, right];

    public async Task PopAsync()
    {
        left.Emitter.Play();
        await Stage.Loop.Delay(Between, UntilDisabled);
        right.Emitter.Play();
    }

    protected override void ArrangeContent(Rect content)
    {
        left.Arrange(new(content.X, content.Bottom, 0, 0));
        right.Arrange(new(content.Right, content.Bottom, 0, 0));
    }

    sealed class Popper : UiNode
    {
        const float PaperWidth = 15, PaperHeight = 24;

        static readonly PlateStyle Paper = new(Palette.White, 4) { Outline = 0, Shadow = 0 };

        /// <param name="side">1 throws to the right, −1 to the left.</param>
        public Popper(int side) => Emitter = Add(new ParticleEmitter(new()
        {
            MovesAlong = true, Burst = 70, Rate = 40, Duration = .5f,
            Direction = new(.55f * side, -1, 0), Spread = .28f, Speed = new(1100, 2800),
            Gravity = new(0, 900, 0), Drag = 1.1f,
            Life = new(2.2f, 3.6f), Size = new(.8f, 1.5f), Spin = new(-7, 7), FadeIn = .01f, FadeOut = .2f,
            Colors = [Palette.Orange.Top, Palette.Blue.Top, Palette.Green.Top, Palette.Red.Top, Palette.White],
        }));

        public ParticleEmitter Emitter { get; }

        /// <summary>The pieces turn in the air: they are seen from the side as often as from the front.</summary>
        protected override void DrawSelf(UiCanvas canvas, Tint tint, float unit)
        {
            if (Emitter.Living.IsEmpty) return;
            var (width, height) = ((int)(PaperWidth * unit), (int)(PaperHeight * unit));
            var paper = canvas.Find(new Plate(width, height, Paper) { Unit = unit });
            foreach (ref readonly var piece in Emitter.Living)
            {
                var size = new Vector2(1, MathF.Cos(piece.Rotation * 1.7f)) * piece.Size / unit;
                var place = Matrix3x2.CreateTranslation(-width / 2f, -height / 2f) * Matrix3x2.CreateScale(size)
                    * Matrix3x2.CreateRotation(piece.Rotation)
                    * Matrix3x2.CreateTranslation(piece.Position.X, piece.Position.Y);
                canvas.Draw(paper, place * ToWindow, tint.Over(new(piece.Color)));
            }
        }
    }
}
