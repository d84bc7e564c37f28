namespace Zipvale.Engine;

/// <summary>
/// Plays a clip, or a video from an address, with one of its audio tracks. All events come from the frame's update,
/// never from within a call. Errors are logged, stop the video, and raise <see cref="ErrorReceived"/>.
/// </summary>
public sealed partial class VideoPlayer : Component
{
    /// <summary>Maximum bytes of a video from an address, which is downloaded completely before it plays.</summary>
    public const int LargestDownload = 50 * 1024 * 1024;

    private const float DownloadSeconds = 120;

    /// <summary>
    /// Seconds that the picture may fall behind before a player that drops no frames sets its clock back.
    /// </summary>
    private const double LongestLag = 0.08;

    [Stored]
    private VideoSource _source;

    [Stored]
    private VideoClip? _clip;

    [Stored]
    private string _url = "";

    private State _state;
    private HttpRequest? _download;
    private Task<Prepared>? _preparation;
    private string? _error;
    private Film? _film;
    private double _time;
    private double _mixerTime;
    private bool _hasStarted;
    private bool _isSeeking;

    /// <summary>Raised when the clock was set back to the picture, with its new time.</summary>
    public event Action<VideoPlayer, double>? ClockResynced;

    public event Action<VideoPlayer, string>? ErrorReceived;

    public event Action<VideoPlayer>? FrameDropped;

    /// <summary>Raised when another frame is due, but only while <see cref="SendsFrameReadyEvents"/> is on.</summary>
    public event Action<VideoPlayer, long>? FrameReady;

    /// <summary>Raised at the end of the video; if it loops, at the end of every loop.</summary>
    public event Action<VideoPlayer>? EndReached;

    public event Action<VideoPlayer>? PrepareCompleted;

    public event Action<VideoPlayer>? SeekCompleted;

    /// <summary>Raised when the video starts, but not when it resumes after a pause.</summary>
    public event Action<VideoPlayer>? Started;

    private enum State
    {
        Resting,
        Playing,
        Paused,
    }

    /// <summary>Setting another source, clip or address stops the current video.</summary>
    public VideoSource Source
    {
        get => _source;
        set => Change(ref _source, value);
    }

    /// <summary>Null while the source is an address.</summary>
    public VideoClip? Clip
    {
        get => _source == VideoSource.Clip ? _clip.OrNull() : null;
        set => Change(ref _clip, value);
    }

    public string Url
    {
        get => _url;
        set => Change(ref _url, value);
    }

    public bool IsLooping { get; set; }

    public float PlaybackSpeed { get; set; } = 1;

    public bool SendsFrameReadyEvents { get; set; }

    /// <summary>Leaves out the frames for which it is too late; otherwise the video waits for them.</summary>
    public bool SkipsLateFrames { get; set; } = true;

    /// <summary>Holds the clock at the start until the first picture can be shown.</summary>
    public bool WaitsForFirstFrame { get; set; } = true;

    public VideoTimeUpdateMode TimeUpdateMode { get; set; }

    public bool IsPrepared => _film is not null;

    /// <summary>True from the call of <see cref="Play"/> on, even while the video is still being prepared.</summary>
    public bool IsPlaying => _state == State.Playing;

    public bool IsPaused => _state == State.Paused;

    /// <summary>The index of the picture that is due; -1 before the first.</summary>
    public long Frame { get; private set; } = -1;

    /// <summary>Seconds from the start. Setting this seeks.</summary>
    public double Time
    {
        get => _time;
        set
        {
            _time = double.IsFinite(value) ? Math.Clamp(value, 0, _film?.Length ?? double.MaxValue) : 0;
            _mixerTime = Mixer.Time;
            _isSeeking = IsPrepared;
            MoveSound();
        }
    }

    /// <summary>
    /// Reads the video and decodes its sound on another thread. If it is prepared already,
    /// <see cref="PrepareCompleted"/> is raised again.
    /// </summary>
    public void Prepare()
    {
        if (!IsActiveAndEnabled || _download is not null || _preparation is not null)
        {
            return;
        }

        if (_film is { } prepared)
        {
            Load(() => prepared);
        }
        else if (_source == VideoSource.Url)
        {
            _download = HttpRequest.Get(_url);
            (_download.BodyLimit, _download.Timeout) = (LargestDownload, DownloadSeconds);
            _download.Send();
        }
        else if (Clip is { Film: var film })
        {
            Load(() => film);
        }
        else
        {
            _error = "there is no clip.";
        }
    }

    /// <summary>
    /// Starts the video, and prepares it if necessary; resumes after a pause; restarts after the end.
    /// </summary>
    public void Play()
    {
        if (!IsActiveAndEnabled || IsPlaying)
        {
            return;
        }

        if (!IsPrepared)
        {
            Prepare();
        }
        else if (!_hasStarted && _time >= _film!.Length)
        {
            (_time, Frame) = (0, -1);
        }

        _state = State.Playing;
        _mixerTime = Mixer.Time;
        MoveSound();
    }

    public void Pause()
    {
        if (IsPlaying)
        {
            _state = State.Paused;
            MoveSound();
        }
    }

    /// <summary>Rewinds, hides the picture, and releases all that was prepared.</summary>
    public void Stop()
    {
        _download?.Dispose();
        (_download, _preparation, _error, _film) = (null, null, null, null);
        (_state, _time, Frame, _hasStarted, _isSeeking) = (State.Resting, 0, -1, false, false);
        ReleaseSound();
        ReleasePicture();
    }

    protected override void OnActivated() => s_active.Add(this);

    protected override void OnDeactivated()
    {
        Stop();
        s_active.Remove(this);
    }

    protected override void Update()
    {
        FollowDownload();
        if (_error is { } error)
        {
            Fail(error);
        }
        else if (_decoder?.DamagedFrame is { } damaged)
        {
            Fail($"its picture {damaged} is damaged.");
        }
        else if (_film is { } film)
        {
            Step(film);
        }
    }

    /// <summary>
    /// Updates the player. Any event handler may stop the video or begin another, so each step checks that the film is
    /// still the same.
    /// </summary>
    private void Step(Film film)
    {
        if (_isSeeking)
        {
            _isSeeking = false;
            Show(film.FrameAt(_time));
            SeekCompleted?.Invoke(this);
        }
        else if (IsPlaying && _hasStarted)
        {
            Advance(film);
        }

        // A film that plays again may still be loading another audio track.
        if (_film == film && IsPlaying && !_hasStarted && _preparation is null)
        {
            Begin(film);
        }

        FetchPicture();
        TuneSound();
    }

    private void Begin(Film film)
    {
        Show(film.FrameAt(_time));
        if ((FetchPicture() || !WaitsForFirstFrame) && IsPlaying)
        {
            _hasStarted = true;
            _mixerTime = Mixer.Time;
            MoveSound();
            Started?.Invoke(this);
        }
    }

    private void Advance(Film film)
    {
        _time += TakeElapsed() * Math.Max(PlaybackSpeed, 0);
        var due = film.FrameAt(_time);
        if (due > Frame + 1 && !SkipsLateFrames)
        {
            CatchUp(film, (int)Frame + 1);
        }
        else if (_time >= film.Length)
        {
            End(film);
        }
        else
        {
            var isDropped = due > Frame + 1;
            Show(due);
            if (isDropped)
            {
                FrameDropped?.Invoke(this);
            }
        }
    }

    private void CatchUp(Film film, int frame)
    {
        var isTooLate = _time - film.Frames[frame].Time > LongestLag;
        Show(frame);
        if (isTooLate && _film == film)
        {
            _time = film.Frames[frame].Time;
            MoveSound();
            ClockResynced?.Invoke(this, _time);
        }
    }

    private void End(Film film)
    {
        if (IsLooping)
        {
            _time %= film.Length;
        }
        else
        {
            (_time, _state, _hasStarted) = (film.Length, State.Resting, false);
        }

        MoveSound();
        Show(film.FrameAt(_time));
        if (_film == film)
        {
            EndReached?.Invoke(this);
        }
    }

    private void Show(int frame)
    {
        if (frame != Frame)
        {
            Frame = frame;
            if (SendsFrameReadyEvents)
            {
                FrameReady?.Invoke(this, frame);
            }
        }
    }

    private double TakeElapsed()
    {
        var before = _mixerTime;
        _mixerTime = Mixer.Time;
        return TimeUpdateMode switch
        {
            VideoTimeUpdateMode.GameTime => Engine.Time.DeltaTime,
            VideoTimeUpdateMode.UnscaledGameTime => Engine.Time.UnscaledDeltaTime,
            _ => Math.Max(_mixerTime - before, 0),
        };
    }

    private void FollowDownload()
    {
        if (_download is { IsDone: true } download)
        {
            _download = null;
            if (download is { Outcome: HttpOutcome.Success, Data: { } file })
            {
                Load(() => MatroskaReader.Read(file));
            }
            else
            {
                _error = download.Error;
            }

            download.Dispose();
        }
    }

    private void Load(Func<Film> read)
    {
        var track = _audioTrack;
        _preparation = Task.Run(() =>
        {
            var film = read();
            var sound = track < film.Tracks.Length ? FilmSound.Decode(film.Tracks[track], film.Length) : null;
            return new Prepared(film, track, sound);
        });
        MainThread.PostAfter(_preparation, OnLoaded);
    }

    private void OnLoaded(Task<Prepared> preparation)
    {
        var error = preparation.Exception?.InnerException?.Message;
        if (preparation != _preparation)
        {
            return;
        }

        _preparation = null;
        _error = error;
        if (error is not null)
        {
            return;
        }

        var (film, track, sound) = preparation.Result;
        if (track != _audioTrack)
        {
            Load(() => film);
            return;
        }

        if (_film is null)
        {
            _film = film;
            _time = Math.Min(_time, film.Length);
            PreparePicture(film);
        }

        UseSound(sound);
        PrepareCompleted?.Invoke(this);
    }

    private void Fail(string reason)
    {
        // The query of an address may hold a key.
        var name = _source == VideoSource.Url ? _url.Split('?')[0] : Clip?.Name ?? Name;
        var message = $"The video {name} cannot be played: {reason}";
        Log.Error(message);
        Stop();
        ErrorReceived?.Invoke(this, message);
    }

    private void Change<T>(ref T setting, T value)
    {
        if (!EqualityComparer<T>.Default.Equals(setting, value))
        {
            Stop();
            setting = value;
        }
    }

    private sealed record Prepared(Film Film, int Track, AudioClip? Sound);
}
