/*
 * Update takes a rate from each frame and rebuilds the text about every half second, and
 * OnImmediateDraw shows the latest text while _showFPS is set. Two sums with their counts run side
 * by side: one restarts with each new text, the other runs on since the start.
 */
using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Shows the current frame rate and its average since the start.</summary>
public sealed class ShowFPS : Component
{
    private const float UpdateInterval = 0.5f;

    internal bool _showFPS;

    /// <summary>
    /// A sum of frame rates, not of seconds; divided by _frames it gives the interval's mean rate.
    /// </summary>
    private float _accumulatedTime;
    private float _totalAccumulated;
    private float _timeLeft;
    private int _frames;
    private int _totalFrames;
    private string _outputText = "";

    protected override void Start()
    {
        base.Start();
        _timeLeft = UpdateInterval;
    }

    protected override void Update()
    {
        base.Update();
        var rate = Time.Scale / Time.UnscaledDeltaTime;
        _timeLeft -= Time.UnscaledDeltaTime;
        _accumulatedTime += rate;
        _totalAccumulated += rate;
        _frames++;
        _totalFrames++;
        if (_timeLeft > 0)
        {
            return;
        }

        _outputText = string.Format(
            CultureInfo.InvariantCulture,
            "{0:f2} fps {1:f2} avg fps",
            _accumulatedTime / _frames,
            _totalAccumulated / _totalFrames
        );
        _frames = 0;
        _accumulatedTime = 0;
        _timeLeft = UpdateInterval;
    }

    protected override void OnImmediateDraw()
    {
        base.OnImmediateDraw();
        // The text stays empty until the first interval has ended, so no empty box is drawn before
        // then.
        if (_showFPS && _outputText.Length > 0)
        {
            var size = Gui.SizeOf(_outputText, Gui.BoxStyle);
            Gui.Box(new Rect(0, 0, size.X, size.Y), _outputText);
        }
    }
}
