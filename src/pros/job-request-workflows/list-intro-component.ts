/** Stands in the place of a list on which nobody has ever stood, and says what it is for. */
@Component({
  selector: 'app-list-intro',
  imports: [],
  templateUrl: './list-intro-component.html',
  styleUrl: './list-intro-component.scss',
})
export class ListIntroComponent {
  protected readonly util = inject(UtilService);
  protected readonly window = inject(WindowService);

  readonly addPro = output();
  readonly openSettings = output();

  protected readonly article = environment.help_center && `${environment.help_center}my-pros`;
  /** What became of each pro of the sample. */
  protected readonly marks = ['assets/img/block.svg', 'assets/img/block.svg', 'assets/img/checkmark-circle-blue.svg', null];
  protected readonly add = () => this.addPro.emit();
}
