import { TestBed } from '@angular/core/testing';
import { AppComponent } from './app-component';

it('creates the root component', () => {
  expect(TestBed.createComponent(AppComponent).componentInstance).toBeTruthy();
});
