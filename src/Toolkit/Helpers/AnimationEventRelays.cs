namespace Climbrace.Toolkit;

/// <summary>Forwards animation events to another object as messages, which it must handle.</summary>
public sealed class AnimationEventTrigger : Component
{
    public SceneObject vListener = null!;
    public string vAnimationCompletedMethod = "OnAnimationCompleted";
    public string vAnimationEventTriggeredMethod = "OnAnimationEventTriggered";

    public void AnimationCompleted(float pEventValue) => vListener.SendMessage(vAnimationCompletedMethod, pEventValue);
    public void AnimationEventTriggered(float pEventValue) =>
        vListener.SendMessage(vAnimationEventTriggeredMethod, pEventValue);
}

/// <summary>Lets an animation event destroy an object.</summary>
public sealed class AnimEventReciver : Component
{
    public SceneObject? target;

    public void DestoryObj()
    {
        if (target.Alive() is { } item)
            Scenes.Destroy(item);
    }
}

/// <summary>Lets an animation or a control blend between the two textures of the sky plane.</summary>
public sealed class ChkBlend : Component
{
    public Renderer? rend { get; private set; }

    public void SetValue(float pValue)
    {
        rend = Scenes.Find("PlaneDtoE")?.Get<Renderer>();
        rend?.OwnMaterial.SetFloat("_blendPow1", pValue);
    }
}
