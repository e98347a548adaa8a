using System.Numerics;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Game.Quests.Characters.Figures;

namespace Kestrel.Tidewood.Game.Quests.Characters;

/// <summary>
/// The pictures of a figure's parts in one size, drawn with joints between them. Those of a whole figure are large, so
/// other threads paint them; portraits are small, and equal ones share their pixels.
/// </summary>
sealed class Puppet
{
    /// <summary>Radians: the figure is seen a little from above, and from the side if it looks somewhere.</summary>
    const float Pitch = .06f, Yaw = .2f;

    static readonly Rect WholeFrame = new(-.7f, -2.06f, 1.4f, 2.1f), PortraitFrame = new(-.73f, -2.01f, 1.46f, 1.46f);

    readonly GameLoop loop;
    readonly Figure figure;
    readonly Quaternion turn;
    readonly float pixelsPerUnit, unit;
    readonly Matrix3x2 toLayout;
    readonly bool isWhole;
    readonly Task<Part> body;
    readonly Task<Part>? wavingArm, holdingArm;
    readonly Task limbs;
    readonly Dictionary<(CharacterEmotion, bool IsBlinking), Task<Part>> heads = [];
    Task<Part>? shownHead;

    /// <param name="facing">-1 to the left, 0 ahead, 1 to the right.</param>
    /// <param name="room">In layout units. The figure stands in the middle of its lower edge.</param>
    /// <param name="unit">Window pixels per layout unit.</param>
    public Puppet(
        GameLoop loop, Figure figure, CharacterAppearanceType type, Gradient colors, int facing, Vector2 room,
        float unit)
    {
        this.loop = loop;
        this.figure = figure;
        this.unit = unit;
        turn = Quaternion.CreateFromAxisAngle(Vector3.UnitX, Pitch)
            * Quaternion.CreateFromAxisAngle(Vector3.UnitY, facing * Yaw);
        isWhole = type == CharacterAppearanceType.FullBody;
        var frame = isWhole ? WholeFrame : PortraitFrame;
        var scale = MathF.Min(room.X / frame.Width, room.Y / frame.Height);
        pixelsPerUnit = scale * unit;
        toLayout = Matrix3x2.CreateTranslation(0, -frame.Bottom) * Matrix3x2.CreateScale(scale)
            * Matrix3x2.CreateTranslation(room.X / 2, room.Y);
        var disc = type == CharacterAppearanceType.PortraitRounded ? colors : (Gradient?)null;
        body = isWhole
            ? PartAsync(() => figure.Body)
            : Task.FromResult(new Part(PictureOf(figure.Bust, frame) with { Disc = disc }, frame));
        wavingArm = isWhole ? PartAsync(() => figure.WavingArm) : null;
        holdingArm = isWhole ? PartAsync(() => figure.HoldingArm) : null;
        limbs = Task.WhenAll(body, wavingArm ?? body, holdingArm ?? body);
    }

    /// <summary>Ends when the figure can be shown with a face, with open and with closed eyes.</summary>
    public Task PrepareAsync(CharacterEmotion face) =>
        Task.WhenAll(limbs, Head(face, isBlinking: false), Head(face, isBlinking: true));

    /// <summary>Never waits: the last face stays until the next is painted. False while there is none.</summary>
    public bool Draw(UiCanvas canvas, Matrix3x2 toWindow, Tint tint, Pose pose, CharacterEmotion face, bool isBlinking)
    {
        var (open, closed) = (Head(face, isBlinking: false), Head(face, isBlinking: true));
        if ((isBlinking ? closed : open) is { IsCompleted: true } head) shownHead = head;
        if (shownHead is null || !limbs.IsCompleted) return false;

        // A portrait is cut off at its frame, so only its head moves.
        var lifted = Matrix3x2.CreateTranslation(0, isWhole ? -pose.Lift : 0) * toLayout * toWindow;
        var breathing = Matrix3x2.CreateTranslation(0, -pose.Breath * Figure.Neck.Y) * lifted;
        Draw(body, isWhole ? Matrix3x2.CreateScale(1, 1 + pose.Breath) * lifted : lifted);
        Draw(shownHead, Joint(Figure.Neck, pose.HeadTilt) * Matrix3x2.CreateTranslation(0, pose.HeadDrop) * breathing);
        Draw(holdingArm, Joint(Figure.Shoulder(1), -pose.HoldingArm) * breathing);
        Draw(wavingArm, Joint(Figure.Shoulder(-1), pose.WavingArm) * breathing);
        return true;

        void Draw(Task<Part>? part, Matrix3x2 place)
        {
            if (part?.Result is not var (picture, area)) return;
            var fromPixels = Matrix3x2.CreateScale(area.Size / new Vector2(picture.Width, picture.Height))
                * Matrix3x2.CreateTranslation(area.Position);
            canvas.Draw(canvas.Find(picture), fromPixels * place, tint);
        }
    }

    Matrix3x2 Joint(Vector3 point, float angle) =>
        Matrix3x2.CreateRotation(angle, ModelRasterizer.Project(point, turn));

    Task<Part> Head(CharacterEmotion face, bool isBlinking)
    {
        var key = (face, isBlinking && face != CharacterEmotion.Happy); // happy eyes are closed anyway
        return heads.TryGetValue(key, out var head) ? head : heads[key] = NewHead(key);
    }

    /// <summary>A method of its own, so that a known head allocates no closure.</summary>
    Task<Part> NewHead((CharacterEmotion Face, bool IsBlinking) key) =>
        PartAsync(() => figure.Head(key.Face, key.IsBlinking));

    Task<Part> PartAsync(Func<Model> model) =>
        isWhole ? loop.Outside(Task.Run(() => PartOf(model()))) : Task.FromResult(PartOf(model()));

    Part PartOf(Model model)
    {
        var picture = PictureOf(model, ModelRasterizer.Outline(model, turn).Grown(.01f));
        return new(isWhole ? new PreparedPicture(picture) : picture, picture.Area);
    }

    FigurePicture PictureOf(Model model, Rect area) =>
        new(model, turn, area, Pixels(area.Width), Pixels(area.Height)) { Unit = unit };

    int Pixels(float length) => Math.Max(1, (int)MathF.Round(length * pixelsPerUnit));

    /// <param name="Area">Where it belongs in the figure's projection.</param>
    sealed record Part(Picture Picture, Rect Area);
}
