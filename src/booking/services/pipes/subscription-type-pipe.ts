import { Pipe, type PipeTransform } from '@angular/core';
import { getSubscriptionType } from '../prices/subscription-type';

/** The name of the subscription plan with this key. */
@Pipe({ name: 'subscriptionType' })
export class SubscriptionTypePipe implements PipeTransform {
  transform(key: string): string {
    return getSubscriptionType(key);
  }
}
