import type { RequiredTeamService } from '~/booking/shared/service-option';
import { serviceTitle } from '~/core/format/service-title-pipe';
import type { SelectItem } from '~/models/select-item';

export const serviceName = ({ name, original_name }: RequiredTeamService): string =>
  serviceTitle(name || (original_name ?? ''));

export const serviceChoices = (services: readonly RequiredTeamService[]): SelectItem<string>[] =>
  services.map((service) => ({ value: service.key, viewValue: serviceName(service), isName: true }));
