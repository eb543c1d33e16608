import { Component, inject } from '@angular/core';
import { environment } from '~/core/environment/environment';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';

/** What the platform and the client each have to do under a quoted plan. */
@Component({
  selector: 'app-responsibilities',
  imports: [CardComponent, TranslatePipe],
  templateUrl: './responsibilities-component.html',
  styleUrl: '../shared/money-page.scss',
})
export class ResponsibilitiesComponent {
  protected readonly util = inject(UtilService);
  protected readonly terms = environment.terms_url;
}
