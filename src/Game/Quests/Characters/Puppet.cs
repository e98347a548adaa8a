using System.Numerics;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Game.Quests.Characters.Figures;

namespace Kestrel.Tidewood.Game.Quests.Characters;

/// <summary>The pictures of a figure's parts in one size, drawn with joints between them.</summary>
sealed class Puppet
{
    /// <summary>Radians: the figure is seen a little from above, and from the side if it looks somewhere.</summary>
    const float Pitch = .06f, Yaw = .2f;

    static readonly Rect WholeFrame = new(-.7f, -2.06f, 1.4f, 2.1f), PortraitFrame = new(-.73f, -2.01f, 1.46f, 1.46f);

    readonly Figure figure;
    readonly Quaternion turn;
    readonly float pixelsPerUnit, unit;
    readonly Matrix3x2 toLayout;
    readonly FigurePicture body;
    readonly FigurePicture? wavingArm, holdingArm;
    readonly Dictionary<Model, FigurePicture> heads = [];

    /// <param name="facing">-1 to the left, 0 ahead, 1 to the right.</param>
    /// <param name="room">In layout units. The figure stands in the middle of its lower edge.</param>
    /// <param name="unit">Window pixels per layout unit.</param>
    public Puppet(Figure figure, CharacterAppearanceType type, Gradient colors, int facing, Vector2 room, float unit)
    {
        this.figure = figure;
        this.unit = unit;
        turn = Quaternion.CreateFromAxisAngle(Vector3.UnitX, Pitch)
            * Quaternion.CreateFromAxisAngle(Vector3.UnitY, facing * Yaw);
        var frame = type == CharacterAppearanceType.FullBody ? WholeFrame : PortraitFrame;
        var scale = MathF.Min(room.X / frame.Width, room.Y / frame.Height);
        pixelsPerUnit = scale * unit;
        toLayout = Matrix3x2.CreateTranslation(0, -frame.Bottom) * Matrix3x2.CreateScale(scale)
            * Matrix3x2.CreateTranslation(room.X / 2, room.Y);
        if (type == CharacterAppearanceType.FullBody)
        {
            body = Picture(figure.Body);
            wavingArm = Picture(figure.WavingArm);
            holdingArm = Picture(figure.HoldingArm);
        }
        else
            body = Picture(figure.Bust, frame) with
            {
                Disc = type == CharacterAppearanceType.PortraitRounded ? colors : null,
            };
    }

    public void Draw(UiCanvas canvas, Matrix3x2 toWindow, Tint tint, Pose pose, CharacterEmotion face, bool isBlinking)
    {
        // A portrait is cut off at its frame, so only its head moves.
        var isWhole = wavingArm is not null;
        var lifted = Matrix3x2.CreateTranslation(0, isWhole ? -pose.Lift : 0) * toLayout * toWindow;
        var breathing = Matrix3x2.CreateTranslation(0, -pose.Breath * Figure.Neck.Y) * lifted;
        Draw(body, isWhole ? Matrix3x2.CreateScale(1, 1 + pose.Breath) * lifted : lifted);

        // Both are asked for in each frame, so that the cache keeps them and no blink has to be painted.
        canvas.Find(Head(face, !isBlinking));
        Draw(Head(face, isBlinking),
            Joint(Figure.Neck, pose.HeadTilt) * Matrix3x2.CreateTranslation(0, pose.HeadDrop) * breathing);
        if (!isWhole) return;
        Draw(holdingArm!, Joint(Figure.Shoulder(1), -pose.HoldingArm) * breathing);
        Draw(wavingArm!, Joint(Figure.Shoulder(-1), pose.WavingArm) * breathing);

        void Draw(FigurePicture part, Matrix3x2 place)
        {
            var fromPixels = Matrix3x2.CreateScale(part.Area.Size / new Vector2(part.Width, part.Height))
                * Matrix3x2.CreateTranslation(part.Area.Position);
            canvas.Draw(canvas.Find(part), fromPixels * place, tint);
        }
    }

    Matrix3x2 Joint(Vector3 point, float angle) =>
        Matrix3x2.CreateRotation(angle, ModelRasterizer.Project(point, turn));

    FigurePicture Head(CharacterEmotion face, bool isBlinking)
    {
        var model = figure.Head(face, isBlinking);
        return heads.TryGetValue(model, out var picture) ? picture : heads[model] = Picture(model);
    }

    FigurePicture Picture(Model model) => Picture(model, ModelRasterizer.Outline(model, turn).Grown(.01f));

    FigurePicture Picture(Model model, Rect area) =>
        new(model, turn, area, Pixels(area.Width), Pixels(area.Height)) { Unit = unit };

    int Pixels(float length) => Math.Max(1, (int)MathF.Round(length * pixelsPerUnit));
}
