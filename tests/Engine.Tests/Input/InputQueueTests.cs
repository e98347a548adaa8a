/*
 * Feeds whole bursts of clicks, keys and code points into an InputQueue and checks in which frames
 * an InputState gets to see them. A simulated frame is BeginFrame followed by DeliverTo, which
 * hands over as much as one frame can show and keeps the rest for later ones. So the tests look at
 * how many frames something takes as well as at what arrives.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Input;

namespace Kestrel.Tidewood.Engine.Tests.Input;

public sealed class InputQueueTests
{
    [Theory]
    [InlineData(.2, 0, new[] { false, true, false })]
    [InlineData(.6, 0, new[] { false, false, false })]
    [InlineData(.2, 30, new[] { false, false, false })]
    public void A_double_click_is_two_clicks_close_in_time_and_place(double seconds, float pixels, bool[] expected)
    {
        var queue = new InputQueue();
        var input = new InputState();
        // The clicks come at 0, .2 and .4 s in the first row. The second makes a pair with the
        // first, and the third begins anew instead of pairing with the second, hence false, true,
        // false. A gap of .6 s or a distance of 30 pixels makes no pair.
        for (var click = 0; click < 3; click++)
        {
            var position = new Vector2(click * pixels, 0);
            queue.PressButton(Key.MouseLeft, position, click * seconds);
            queue.ReleaseButton(Key.MouseLeft, position);
        }

        List<bool> presses = [];
        for (var frame = 0; frame < 10; frame++)
        {
            input.BeginFrame();
            queue.DeliverTo(input, null);
            if (input.WasPressed(Key.MouseLeft)) presses.Add(input.IsDoubleClick);
        }
        Assert.Equal(expected, presses);
    }

    [Fact]
    public void Many_quick_clicks_are_at_most_two_pictures_behind()
    {
        var queue = new InputQueue();
        var input = new InputState();
        for (var click = 0; click < 9; click++)
        {
            queue.PressButton(Key.MouseLeft, Vector2.Zero, click);
            queue.ReleaseButton(Key.MouseLeft, Vector2.Zero);
        }

        // Nine clicks need 18 frames, one for a press and one for its release. The queue reports
        // being behind in all but two of them, so just two count as pictures.
        var (clicks, pictures) = (0, 0);
        for (var frame = 0; frame < 18; frame++)
        {
            input.BeginFrame();
            queue.DeliverTo(input, null);
            if (input.WasReleased(Key.MouseLeft)) clicks++;
            if (!queue.IsBehind) pictures++;
        }
        Assert.Equal((9, 2), (clicks, pictures));
    }

    /// <summary>However long the frames are, a click that trembles is no hold, and a quick drag has a move.</summary>
    [Theory]
    [InlineData(3, 1)]
    [InlineData(30, 2)]
    public void A_release_comes_a_frame_after_the_press_or_after_the_move(float pixels, int expectedFrames)
    {
        var queue = new InputQueue();
        var input = new InputState();
        queue.PressButton(Key.MouseLeft, Vector2.Zero, 0);
        queue.ReleaseButton(Key.MouseLeft, new(pixels, 0));
        // This delivery brings the press. The loop then counts further frames: a shift of 3 pixels
        // is released in the next one, while 30 pixels need a frame for the move first.
        queue.DeliverTo(input, null);

        var frames = 0;
        while (!input.WasReleased(Key.MouseLeft))
        {
            input.BeginFrame();
            queue.DeliverTo(input, null);
            frames++;
        }
        Assert.Equal(expectedFrames, frames);
    }

    [Fact]
    public void Fast_typing_takes_a_new_frame_only_for_a_repeated_key_and_after_an_editing_key()
    {
        var queue = new InputQueue();
        var input = new InputState();
        // The sign < stands for Backspace, which types no text. The other characters are cast, so
        // their character code is the key number.
        foreach (var letter in "HELLP<O")
        {
            var key = letter == '<' ? Key.Backspace : (Key)letter;
            queue.PressKey(key);
            if (key != Key.Backspace) queue.Type($"{letter}");
            queue.ReleaseKey(key);
        }

        // The second L has to wait, because one frame can't show the same key going down twice. O
        // waits behind Backspace: Typed and Strokes are separate, so within one frame its place
        // after the deletion would be lost.
        queue.DeliverTo(input, null);
        Assert.Equal("HEL", input.Typed);
        input.BeginFrame();
        queue.DeliverTo(input, null);
        Assert.Equal(("LP", Key.Backspace), (input.Typed, input.Strokes[^1]));
        input.BeginFrame();
        queue.DeliverTo(input, null);
        Assert.Equal("O", input.Typed);
    }

    [Fact]
    public void An_emoji_may_come_in_halves_and_what_is_no_character_is_not_typed()
    {
        var queue = new InputQueue();
        var input = new InputState();
        // The first 0xD83D is cut off from its second half by b, so both halves are dropped. The
        // next two follow each other directly and join to U+1F600. -1 and 0x110000 lie outside the
        // range of Unicode.
        int[] sent = ['a', 0xD83D, 'b', 0xDE00, 0xD83D, 0xDE00, -1, 0x110000, 'c'];
        foreach (var codePoint in sent) queue.Type(codePoint);
        queue.DeliverTo(input, null);
        Assert.Equal("ab\U0001F600c", input.Typed);
    }
}
