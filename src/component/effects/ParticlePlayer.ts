import { Particle } from "@/engine/components/Particle";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { Listening } from "@/extension/eventListener/Listener";

export enum ParticleEventType {
  End = 0,
}

/** Factors for the particles' size and speed. */
export class ParticleSouceData {
  scaleRate = 1;
  speedRate = 1;
}

/** Plays all particles below its node. */
@RefClass
export class ParticlePlayer extends BaseComponent {
  /** Seconds of emission, or 0 for no end. */
  LifeTime = 0;
  Scale = 1;

  override onEnable(): void {
    this.node.scale = this.Scale;
    for (const particle of this.particles) {
      particle.duration = this.LifeTime;
      particle.play();
    }
  }

  protected get particles(): Particle[] {
    return this.node.getComponentsInChildren(Particle);
  }
}

/** Also sends an event when the last particle is gone. */
@RefClass
export class ParticlePlayer2D extends Listening(ParticlePlayer) {
  source: Partial<ParticleSouceData> = new ParticleSouceData();

  override onEnable(): void {
    super.onEnable();
    const { scaleRate = 1, speedRate = 1 } = this.source;
    this.node.scale *= scaleRate;
    const playing = new Set(this.particles);
    for (const particle of playing) {
      Object.assign(particle, { pace: speedRate, duration: this.LifeTime * speedRate });
      this.listen(particle.node, Particle.Ended, () => {
        if (playing.delete(particle) && !playing.size) this.dispatchEvent(ParticleEventType.End);
      });
    }
  }
}
