import { inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import type { MaintenanceInstance } from '~/models/maintenance-instance';
import { GenomeService } from '../shared/genome-service';
import type { MaintenanceStatus } from '../shared/item-bodies';
import { RoomObjectsService } from '../shared/room-objects-service';

/**
 * Reports that a maintenance was done or skipped. Each answer moves the due date, so none may count twice because the
 * back end's reply was lost. Create it where `inject()` works.
 */
export class MaintenanceAnswers {
  private readonly genome = inject(GenomeService);
  private readonly items = inject(RoomObjectsService);
  private readonly queries = inject(QueryClient);
  private readonly steps = new Steps();

  async send(
    instance: MaintenanceInstance,
    outcome: Pick<MaintenanceStatus, 'status' | 'maintained_at'>,
  ): Promise<void> {
    const [maintenance_id, room_object_id] = [instance.maintenance.id, instance.room_object.id];
    const name = `${room_object_id} ${maintenance_id} ${dueDay(instance)}`;
    await this.steps.create<unknown>(
      name,
      () => this.items.updateMaintenanceStatus({ maintenance_id, room_object_id, ...outcome }),
      () => this.findMoved(instance),
    );
    this.steps.forget(name);
  }

  /** Whether the answer has arrived: then the maintenance is no longer due on its former day. */
  private async findMoved(instance: MaintenanceInstance): Promise<true | undefined> {
    const { maintenance, room_object } = instance;
    const { address_id } = await this.queries.fetch(this.genome.roomObject(room_object.id), 0);
    const due = await this.queries.fetch(this.genome.upcomingMaintenances(address_id, room_object.id), 0);
    const isStillDue = due.some(
      (other) => other.maintenance.id === maintenance.id && dueDay(other) === dueDay(instance),
    );
    return isStillDue ? undefined : true;
  }
}

/** The back end uses one of these two names. */
const dueDay = ({ next_due_date, due_date }: MaintenanceInstance): string => next_due_date ?? due_date;
