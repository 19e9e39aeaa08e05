import { attempt, reportError } from '@/base/attempt';
import { Component, type ComponentClass } from './Component';

const named = new Map<string, ComponentClass>();

/** Makes a component class known by a name, for data that names it as text. */
export function registerComponent(name: string, kind: ComponentClass): void {
  named.set(name, kind);
}

export function componentNamed(name: string): ComponentClass | undefined {
  return named.get(name);
}

/** The components that take part in the frames: those with a `start` or an `update` step of their own. */
class LiveComponents {
  private starting: Component[] = [];
  private updating: Component[] = [];

  add(component: Component): void {
    if (!component.started) {
      this.starting.push(component);
    } else {
      this.addUpdating(component);
    }
  }

  private addUpdating(component: Component): void {
    if (component.updating || component.update === Component.prototype.update) return;
    component.updating = true;
    this.updating.push(component);
  }

  /** One frame: first the starts that are due, then all updates, both in the order of becoming active. */
  tick(dt: number): void {
    const starting = this.starting;
    this.starting = [];
    for (const component of starting) {
      if (!component.live || component.started) continue;
      component.started = true;
      this.addUpdating(component);
      if (component.start !== Component.prototype.start) attempt(() => component.start());
    }
    const updating = this.updating;
    const end = updating.length;
    let kept = 0;
    for (let i = 0; i < end; i++) {
      const component = updating[i] as Component;
      if (!component.live) {
        component.updating = false;
        continue;
      }
      updating[kept++] = component;
      try {
        component.update(dt);
      } catch (error) {
        reportError(error);
      }
    }
    // Components that became active meanwhile stand behind the old end.
    for (let i = end; i < updating.length; i++) updating[kept++] = updating[i] as Component;
    updating.length = kept;
  }
}

export const components = new LiveComponents();
