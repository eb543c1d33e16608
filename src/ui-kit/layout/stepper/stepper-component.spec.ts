import { TestBed } from '@angular/core/testing';
import { StepperComponent } from './stepper-component';

const items = [
  { text: 'The pro declined, saying she is away', data: { type: 'declined' } },
  { text: 'Ana was contacted', data: { type: 'contacted', homekeeper_id: 4 } },
];

it.each([
  {
    index: 0,
    notifications: { email: { status: 'bounced' } },
    shown: ['The pro declined', 'Declined Reason:said she is away', 'Failed to notify via email'],
  },
  {
    index: 1,
    notifications: { sms: { status: 'queued' }, app: { status: 'failed' } },
    shown: ['Ana was contacted', 'View Pro', 'In-app notifications not set up', 'Notified via smsDetails'],
  },
])('an open event shows $shown', async ({ index, notifications, shown }) => {
  const stepper = TestBed.createComponent(StepperComponent);
  stepper.componentRef.setInput('items', items);
  stepper.componentRef.setInput('notificationHistory', { notifications });
  await stepper.whenStable();
  const step = (stepper.nativeElement as HTMLElement).querySelectorAll('li').item(index);
  step.querySelector('button')?.click();
  await stepper.whenStable();

  const texts = Array.from(step.querySelectorAll(':scope > button, p'), (line) => line.textContent?.trim());
  expect(texts).toEqual(shown);
});
