import { createAnimation } from '@ionic/core/components';
import type { AnimationBuilder } from '@ionic/angular';

interface Course {
  easing: string;
  /** In milliseconds. */
  duration: number;
  /** Opacity of the backdrop. */
  backdrop: [from: number, to: number];
  /** How far the panel stands to the right, of its own width. */
  shift?: [from: string, to: string];
}

/** For the `enterAnimation` and `leaveAnimation` of a modal. */
export const ModalAnimations = {
  /** A menu is there at once. */
  menuEnterAnimation: animation({
    easing: 'cubic-bezier(0.36,0.66,0.04,1)',
    duration: 400,
    backdrop: [0.01, 0.4],
  }),
  menuLeaveAnimation: animation({ easing: 'ease-out', duration: 50, backdrop: [0.4, 0] }),
  /** A panel slides in from the right. */
  slideInRightAnimation: animation({
    easing: 'ease',
    duration: 400,
    backdrop: [0.01, 0.4],
    shift: ['75%', '0%'],
  }),
  slideOutRightAnimation: animation({
    easing: 'ease-in',
    duration: 400,
    backdrop: [0.4, 0.01],
    shift: ['0%', '75%'],
  }),
};

/** How a `FastOptionMenu` is opened. */
export const topMenu = {
  cssClass: 'modal-top-menu',
  enterAnimation: ModalAnimations.menuEnterAnimation,
  leaveAnimation: ModalAnimations.menuLeaveAnimation,
};

function animation({ easing, duration, backdrop, shift = ['0%', '0%'] }: Course): AnimationBuilder {
  return (modal: HTMLElement) => {
    const part = (selector: string) =>
      createAnimation().addElement(modal.shadowRoot?.querySelectorAll(selector) ?? []);
    return createAnimation()
      .addElement(modal)
      .easing(easing)
      .duration(duration)
      .addAnimation([
        part('ion-backdrop').fromTo('opacity', ...backdrop),
        part('.modal-wrapper')
          .beforeStyles({ opacity: 1 })
          .fromTo('transform', `translateX(${shift[0]})`, `translateX(${shift[1]})`),
      ]);
  };
}
