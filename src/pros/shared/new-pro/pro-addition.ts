import { inject } from '@angular/core';
import { BookingService } from '~/booking/shared/booking-service';
import { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import type { ProDetail } from '~/models/pro';
import { OnboardingProvider } from '~/onboarding/shared/onboarding-provider';
import type { NewPro, ProContact } from '../pro-records';
import { ProsService } from '../pros-service';

/**
 * The priority lists that the pro joins. `address_ids` with all present properties also means later ones; `address_id`
 * means just that property.
 */
type ProLists = NewPro['add_to_address_homekeeper_list'];

export interface JobToGive {
  bookingId: number;
  /** The job's property. */
  addressId: number;
}

/** A pro who has been created, and what the back end knows of them. */
interface MadePro {
  id: number;
  contact: ProContact;
  places: { address_id: number; service_type_id: number }[];
}

/**
 * Adds a private pro, and perhaps gives them a job. If a step fails, the next press goes on from there with the
 * present input, so the pro is created only once. Make one for each form:
 *
 *     private readonly addition = new ProAddition();
 *
 *     const { homekeeper } = await this.addition.addAndAssign(contactOf(this.contact), [categoryId], job);
 */
export class ProAddition {
  private readonly pros = inject(ProsService);
  private readonly bookings = inject(BookingService);
  private readonly onboarding = inject(OnboardingProvider);
  private readonly queries = inject(QueryClient);

  private readonly steps = new Steps();

  /** Resolves with the id of the new pro. */
  async add(contact: ProContact, lists: ProLists): Promise<number> {
    const id = await this.bringAbout(contact, lists);
    this.steps.reset();
    return id;
  }

  /** Adds the pro to the lists of the job's property, and gives them the job. */
  async addAndAssign(contact: ProContact, categoryIds: number[], job: JobToGive): Promise<ProDetail> {
    const lists = { address_id: job.addressId, service_type_ids: categoryIds };
    const id = await this.bringAbout(contact, lists);
    return this.assign(id, job);
  }

  /** Gives the job to a pro whom the account already has. */
  async assign(proId: number, { bookingId, addressId }: JobToGive): Promise<ProDetail> {
    const detail = await this.pros.getProDetail(proId, addressId);
    await this.bookings.assignPrivatePro(bookingId, detail.team.id);
    this.steps.reset();
    return detail;
  }

  private async bringAbout(contact: ProContact, lists: ProLists): Promise<number> {
    const pro = await this.steps.create(
      'pro',
      () => this.create(contact, lists),
      () => this.findArrived(contact),
    );
    void this.steps.run('goal', () => this.onboarding.markGoalAsCompleted('addPros'));
    await this.catchUp(pro, contact, lists);
    return pro.id;
  }

  private async create(contact: ProContact, lists: ProLists): Promise<MadePro> {
    const { name, email, phone } = contact;
    const { id } = await this.pros.addNewPro({
      name,
      email,
      ...(phone && { phone }),
      add_to_address_homekeeper_list: lists,
    });
    return { id, contact, places: placesOn(lists) };
  }

  private async findArrived(contact: ProContact): Promise<MadePro | undefined> {
    const pro = (await this.queries.fetch(this.pros.all, 0)).findLast(({ email, name, state }) =>
      email
        ? email.toLowerCase() === contact.email.toLowerCase()
        : state === 'pending' && name === contact.name,
    );
    return pro && { id: pro.id, contact, places: [...pro.address_homekeeper_priorities] };
  }

  /** Sends what was changed since the pro was created. */
  private async catchUp(pro: MadePro, contact: ProContact, lists: ProLists): Promise<void> {
    if ((['name', 'email', 'phone'] as const).some((field) => contact[field] !== pro.contact[field])) {
      await this.pros.updateProInfo(pro.id, contact);
      pro.contact = contact;
    }
    const taken = new Set(pro.places.map((place) => `${place.address_id}:${place.service_type_id}`));
    for (const place of placesOn(lists)) {
      const { address_id, service_type_id } = place;
      if (taken.has(`${address_id}:${service_type_id}`)) continue;
      await this.pros.addExistingPros({ service_type_id, homekeeper_ids: [pro.id] }, address_id);
      pro.places.push(place);
    }
  }
}

const placesOn = ({ service_type_ids, ...where }: ProLists): MadePro['places'] =>
  ('address_ids' in where ? where.address_ids : [where.address_id]).flatMap((address_id) =>
    service_type_ids.map((service_type_id) => ({ address_id, service_type_id })),
  );
