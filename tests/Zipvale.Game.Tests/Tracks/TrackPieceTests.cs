using System.Numerics;
using Xunit;
using Zipvale.Engine;
using Zipvale.Tests;

namespace Zipvale.Game.Tests.Tracks;

public sealed class TrackPieceTests : WorldTest
{
    [Theory]
    [InlineData(1, true)]
    [InlineData(1.01f, false)]
    public void Links_hold_while_the_anchors_touch(float gap, bool holds)
    {
        var piece = Piece(TrackGraph.Straight("mine", Vector3.Zero, new(0, 0, 50), "mine", "gone", "other"));
        var other = TrackGraph.Straight("other", new(0, 0, 50 + gap), new(0, 0, 100), "mine");

        piece.RegenerateLinks();

        Assert.Equal(holds ? ["other"] : [], piece.GetConnectingPathIDs().Distinct());
        Assert.Equal(holds ? ["mine"] : [], other.ConnectingPaths);
    }

    [Fact]
    public void APieceInItsPoolIsNoNeighbour()
    {
        var piece = Piece(TrackGraph.Straight("mine", Vector3.Zero, new(0, 0, 50), "other"));
        var other = TrackGraph.Straight("other", new(0, 0, 50), new(0, 0, 100), "mine");
        other.SceneObject.SetActive(false);

        piece.RegenerateLinks();

        Assert.Empty(piece.GetConnectingPathIDs());
        Assert.Empty(other.ConnectingPaths);
    }

    [Fact]
    public void Neighbours_are_linked_both_ways_once_and_paths_of_one_piece_never()
    {
        var (left, right) = (
            TrackGraph.Straight("left", Vector3.Zero, new(0, 0, 50)),
            TrackGraph.Straight("right", new(0, 0, 50), new(0, 0, 100))
        );
        for (var i = 0; i < 2; i++)
        {
            TrackPiece.AssignPathAnchors(left.EndAnchor!, right.StartAnchor!);
        }

        Assert.Equal(["right"], left.ConnectingPaths);
        Assert.Equal(["left"], right.ConnectingPaths);

        var piece = Piece(left, right);
        Assert.Equal(["left", "left", "right", "right"], piece.PathIDs);
        piece.RegenerateLinks();
        Assert.Empty(piece.GetConnectingPathIDs());
    }

    private static TrackPiece Piece(params TrackPath[] paths) =>
        new SceneObject("Piece").AddComponent<TrackPiece>(piece =>
            piece._anchorPoints = [.. paths.SelectMany(static path => path.Anchors)]
        );
}
