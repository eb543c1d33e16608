import { Injectable } from '@angular/core';

/** The slides that introduce checklists. */
@Injectable({ providedIn: 'root' })
export class ToDosIntroCarouselService {
  readonly caroselContent = {
    content: [
      {
        img: 'assets/img/slide01.png',
        text: 'Add To Dos for what you want done. Do Nots for what you don’t want.',
      },
      { img: 'assets/img/slide02.png', text: 'Add photos to better show what you want.' },
      { img: 'assets/img/slide03.png', text: 'Mark things as Important for your cleaner.' },
      { img: 'assets/img/slide04.png', text: 'Use Before & After Photos to see your results!' },
    ],
    current: 0,
  };

  /** Whether the first home was created. */
  get alreadyCreated(): boolean {
    return localStorage.getItem('myHouseCreated') === 'created';
  }
}
