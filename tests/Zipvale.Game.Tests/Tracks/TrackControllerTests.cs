using System.Numerics;
using Xunit;
using Zipvale.Engine;
using Zipvale.Tests;

namespace Zipvale.Game.Tests.Tracks;

public sealed class TrackControllerTests : WorldTest
{
    private static readonly Vector3 s_joint = new(0, 0, 100);

    private readonly TrackPath _stem;

    // A field initializer would run before the base constructor, which empties the world.
    public TrackControllerTests() => _stem = TrackGraph.Straight("stem", Vector3.Zero, s_joint, "left", "right");

    [Theory]
    [InlineData(1, "left")]
    [InlineData(1.01f, null)]
    public void Paths_are_joined_up_to_the_snap_distance(float gap, string? next)
    {
        TrackGraph.Straight("left", s_joint + new Vector3(0, 0, gap), new Vector3(-50, 0, 150), "beyond");

        Assert.Equal(next, Next());
    }

    [Fact]
    public void A_path_that_is_switched_off_is_passed_over()
    {
        var left = Branch("left", -50);
        Branch("right", 50);

        left.IsPathActive = false;

        Assert.Equal("right", Next());
    }

    [Fact]
    public void A_branch_that_leads_nowhere_is_passed_over_while_another_goes_on()
    {
        var left = Branch("left", -50);
        var right = Branch("right", 50);
        TrackGraph.Straight("beyond", new Vector3(50, 0, 150), new Vector3(50, 0, 250), "right");
        right.ConnectingPaths.Add("beyond");
        left._startAnchor!._cyclePaths = true;
        left._startAnchor.AddPath(right);
        left._startAnchor.InitializePathCycle();

        // The preview returns the next path without advancing the anchor's cycle.
        Assert.Equal("right", Preview());
        Assert.Equal("left", left._startAnchor.GetTrackPath(null, doCycle: false)?.Id);
        Assert.Equal("right", Next(checkForDeadEnd: true));

        string? Preview() =>
            TrackController.Instance.PreviewNextTrackPath(s_joint, _stem, doCycle: true, checkForDeadEnd: true)?.Id;
    }

    [Fact]
    public void An_anchor_hands_out_its_paths_in_turn_and_a_forced_one_to_all()
    {
        var anchor = new SceneObject("Anchor").AddComponent<TrackAnchor>(anchor =>
        {
            anchor._cyclePaths = true;
            anchor._paths = [Branch("left", -50), Branch("right", 50), _stem];
        });

        Assert.Equal(["left", "right", "stem", "left"], Enumerable.Range(0, 4).Select(_ => Take()));
        anchor.SetForceTrackPath(_stem);
        Assert.Equal("stem", Take());

        string? Take() => anchor.GetTrackPath(null, doCycle: true)?.Id;
    }

    [Fact]
    public void AnAnchorTakesBackTurnsAcrossTheStartOfItsCycle()
    {
        var anchor = new SceneObject("Anchor").AddComponent<TrackAnchor>(anchor =>
            (anchor._cyclePaths, anchor._paths) = (true, [Branch("left", -50), Branch("right", 50), _stem])
        );

        anchor.GetTrackPath(null, doCycle: true);
        Assert.Equal(["left", "stem", "right"], Enumerable.Range(0, 3).Select(_ => TakeBack()));

        string? TakeBack()
        {
            anchor.RevertToPreviousPath();
            return anchor.GetTrackPath(null, doCycle: false)?.Id;
        }
    }

    [Fact]
    public void ASharedAnchorNeverSendsAVehicleBackWhileItCyclesTheBranches()
    {
        TrackGraph.Straight("feed", new Vector3(0, 0, -100), Vector3.Zero, "stem");
        _stem.ConnectingPaths.Add("feed");
        var joint = _stem.EndAnchor!;
        foreach (var (id, x) in new[] { ("left", -50), ("right", 50) })
        {
            var branch = Branch(id, x);
            branch.ConnectingPaths.Add($"beyond {id}");
            branch._startAnchor = joint;
            branch.Anchors.Clear();
            joint.AddPath(branch);
            TrackGraph.Straight($"beyond {id}", new Vector3(x, 0, 150), new Vector3(x, 0, 250), id);
        }

        joint._cyclePaths = true;
        joint.InitializePathCycle();

        Assert.Equal(["left", "right", "left"], Enumerable.Range(0, 3).Select(_ => Next(checkForDeadEnd: true)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void SidingsBehindASharedAnchorGetVehiclesInTurnUnlessTheyAreClosed(bool checkForDeadEnd)
    {
        var joint = _stem.EndAnchor!;
        _stem._connectingPaths = ["a", "b", "c", "late"];
        var sidings = _stem.ConnectingPaths.ConvertAll(id => Branch(id, 50));
        foreach (var siding in sidings)
        {
            siding._startAnchor = joint;
            siding.Anchors.Clear();
            // The last one is laid after the cycle has begun, and waits for the next.
            joint._cyclePaths = siding.Id == "late";
            if (joint._cyclePaths)
            {
                joint.InitializePathCycle();
            }

            joint.AddPath(siding);
        }

        Assert.Equal("a b c a b c", Route(6));
        sidings[1].IsPathActive = false;
        Assert.Equal("a c a c", Route(4));

        string Route(int count) => string.Join(' ', Enumerable.Range(0, count).Select(_ => PreviewAndNext()));

        string? PreviewAndNext()
        {
            var ahead = TrackController.Instance.PreviewNextTrackPath(s_joint, _stem, doCycle: true, checkForDeadEnd);
            var next = Next(checkForDeadEnd);
            Assert.Equal(next, ahead?.Id);
            return next;
        }
    }

    [Fact]
    public void TwoPathsThatShareBothAnchorsFollowEachOther()
    {
        var joint = _stem.EndAnchor!;
        var left = Branch("left", 0);
        left.Points = [.. _stem.Points.AsEnumerable().Reverse()];
        (left._startAnchor, left._endAnchor) = (joint, _stem.StartAnchor);
        left.Anchors.Clear();
        foreach (var anchor in _stem.Anchors)
        {
            anchor._cyclePaths = true;
            anchor.AddPath(left);
            anchor.InitializePathCycle();
        }

        Assert.Equal(["left", "left", "left"], Enumerable.Range(0, 3).Select(_ => Next(checkForDeadEnd: true)));
    }

    [Fact]
    public void A_second_path_with_the_same_id_gets_one_of_its_own()
    {
        var other = TrackGraph.Straight("stem", Vector3.One, Vector3.UnitX);

        Assert.NotEqual("stem", other.Id);
        Assert.Same(_stem, TrackController.Instance.GetTrackPath("stem"));
        Assert.Same(other, TrackController.Instance.GetTrackPath(other.Id));
        EngineObject.DestroyNow(other.SceneObject);
        Assert.Equal(1, TrackController.Instance.Count);
    }

    [Fact]
    public void The_lean_changes_evenly_from_key_to_key()
    {
        _stem.AddNormal(50, 0.5f);
        _stem.Normals[1].Normal = new Vector3(0, 0, 40);

        Assert.Equal(0, _stem.GetUp(0).AngleTo(Vector3.UnitY), 0.01);
        Assert.Equal(20, _stem.GetUp(0.25f).AngleTo(Vector3.UnitY), 0.1);
        Assert.Equal(40, _stem.GetUp(0.5f).AngleTo(Vector3.UnitY), 0.01);
        Assert.Equal(0, _stem.GetUp(1).AngleTo(Vector3.UnitY), 0.01);
    }

    private string? Next(bool checkForDeadEnd = false) =>
        TrackController.Instance.GetNextTrackPath(s_joint, _stem, doCycle: true, checkForDeadEnd)?.Id;

    private static TrackPath Branch(string id, float x) =>
        TrackGraph.Straight(id, s_joint, new Vector3(x, 0, 150), "stem");
}
