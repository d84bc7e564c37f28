/*
 * Displays the answer of a challenge to developers. OnCreate decides by the build whether the
 * object is active, and SetDebugDisplay works only while it is.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Shows the answer, in a development build only.</summary>
public sealed class ChallengePromptDebugUI : Component
{
    internal TUIText? _text;

    protected override void OnCreate()
    {
        base.OnCreate();
        SceneObject.SetActive(AgeGatesBuildInfo.IsDevelopmentBuild);
    }

    public void SetDebugDisplay(AgeGateChallenge challenge)
    {
        // The active check must come first: parsing activates the object for an answerable
        // challenge, which would reveal the answer in other builds.
        if (SceneObject.IsActive && ParseAnswerFromChallenge(challenge) is { Length: > 0 } answer)
        {
            _text.OrNull()?.SetValue(answer);
        }
    }

    private string ParseAnswerFromChallenge(AgeGateChallenge challenge)
    {
        SceneObject.SetActive(challenge is IAnswerableChallenge);
        return (challenge as IAnswerableChallenge)?.Answer ?? "";
    }
}
