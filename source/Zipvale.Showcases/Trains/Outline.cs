/*
 * Shows one train of the line-up, either as a black shape or in colour. LineUp sets the train and
 * the shadow material while adding the component, since OnCreate loads the model by them. Appear
 * starts a round and Reveal answers a touch. Their tweens share this component as ID, so each
 * method can stop what the other began.
 */
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Showcases;

/// <summary>A train in black, seen from the side, until it is touched.</summary>
internal sealed class Outline : Component
{
    /// <summary>
    /// The collider shrinks too: 42 * 0.92 is about 38.6, which fits into a column of 42.
    /// </summary>
    private const float Size = 0.92f;

    private static readonly Quaternion s_aside = Rotations.FromEuler(0, 90, 0);
    private static readonly Quaternion s_towardsChild = Rotations.FromEuler(0, 132, 0);

    internal GameEnums.eTrainIDs _train;
    internal Material _shadow = null!;

    private Transform _model = null!;
    private Renderer[] _renderers = [];

    public bool IsKnown { get; private set; }

    /// <summary>Turns the train black again, and lets it grow into view after a delay.</summary>
    public void Appear(float delay)
    {
        IsKnown = false;
        Paint(_shadow, Color.Black);
        // Stops a turn or a name still waiting from the last round, before the placement below is
        // reset.
        Tweens.Kill(this);
        _model.LocalRotation = s_aside;
        Transform.LocalScale = new Vector3(0.001f);
        Transform.ScaleTo(Size, 0.4f).SetEase(Ease.OutBack).SetDelay(delay).SetId(this);
    }

    public void Reveal()
    {
        var name = GameConstants.TRAIN_IDS_TO_CHARACTER_NAME[_train];
        AudioManager.Instance.PlaySFX("Whistle_" + name);
        // Finishes running tweens first, so that quick touches start from full size and do not add
        // up.
        Tweens.Kill(this, complete: true);
        Transform.PunchScale(new Vector3(0.16f), 0.5f, 5).SetId(this);
        // Later touches just whistle and bounce.
        if (!IsKnown)
        {
            IsKnown = true;
            Paint(Material.Lit, Color.White);
            _model.TurnLocalTo(s_towardsChild, 0.4f).SetEase(Ease.OutBack).SetId(this);
            Tweens
                .Delay(0.8f, () => CustomVOController.PlayVoiceOver("CHAR_NAME_" + name.ToUpperInvariant()), this)
                .SetId(this);
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        var path = "Models/Trains/" + GameConstants.TRAIN_IDS_TO_CHARACTER_NAME[_train];
        var template = Resources.Require<SceneObject>(path + ".far");
        var model = SceneObject.Copy(template, Transform);
        _model = model.Transform;
        _model.LocalScale = new Vector3(Planting.ModelScale);
        _renderers = [.. model.GetComponentsInChildren<Renderer>()];
        // Sits beside this component, where LineUp looks for it, and does not turn with the model.
        AddComponent<BoxCollider>(static box =>
            (box.Center, box.Size) = (new Vector3(0, 13, 0), new Vector3(42, 30, 24))
        );
    }

    private void Paint(Material material, Color color)
    {
        foreach (var renderer in _renderers)
        {
            (renderer.SharedMaterial, renderer.Tint) = (material, color);
        }
    }
}
